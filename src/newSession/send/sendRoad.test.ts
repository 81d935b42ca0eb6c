import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { createMemoryStorage } from "@testing/memoryStorage";
import { expect, onTestFinished, test, vi } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import { createClientCore } from "@/core/clientCore";
import type { AuthPort } from "@/core/ports";
import { createFeed } from "@/data/feed/shellFeed";
import type { Locale } from "@/i18n/locale";
import { translatorFor } from "@/i18n/translator";
import type { StagedAttachment } from "@/services/pickedFile";
import { createNewSessionDraft } from "@/services/remembered/newSessionDraft";
import { type NewSessionPrefs, newSessionPrefsFor } from "@/services/remembered/newSessionPrefs";
import { markVmAdminConfirmed } from "@/services/remembered/vmAdminConfirm";
import { NetworkError } from "@/services/signin/gatewayErrors";
import { WaitingLoads } from "@/services/waitingLoads";
import { folderStatus } from "../place/placementStatus";
import { SheetChoices, type SheetEntry } from "../sheetChoices";
import { SendRoad } from "./sendRoad";

const userId = "usr_mara";

const file = (id: string): StagedAttachment => ({
  id,
  uri: id,
  name: `${id}.txt`,
  type: "text/plain",
});

type Setting = { prefs?: NewSessionPrefs; entry?: SheetEntry; confirmed?: boolean };

/** The sheet without its view, before the local service. `open` lets it begin to load. */
async function prepare({ prefs = {}, entry = {}, confirmed = true }: Setting = {}) {
  const { runtime, auth: signedIn, clock, service } = startLocalService({ scenario: "busy" });
  /** How many of the next requests for a token get no answer. */
  const lost = { tokens: 0 };
  const auth: AuthPort = {
    ...signedIn,
    async getToken() {
      if (lost.tokens === 0) return signedIn.getToken();
      lost.tokens -= 1;
      throw new NetworkError();
    },
  };
  const storage = createMemoryStorage();
  const client = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  const calls: [id: string, params: unknown][] = [];
  const api: typeof client = {
    call: (id, ...rest) => {
      calls.push([id, rest[0]]);
      return client.call(id, ...rest);
    },
  };
  const core = { runtime, api, auth, storage, apiBase: LOCAL_BASE_URL };
  const { realtime, stores } = createClientCore({ ...core, deviceId: "d", clientVersion: "v" });
  const feed = createFeed({
    api,
    realtime,
    runtime,
    stores,
    waitingLoads: new WaitingLoads({ realtime, scheduler: clock.scheduler }),
  });
  const newSessionDraft = createNewSessionDraft(storage);
  const newSessionPrefs = newSessionPrefsFor(storage);
  await newSessionPrefs.write(userId, prefs);
  if (confirmed) await markVmAdminConfirmed(storage, userId);
  await feed.refresh();

  const choices = new SheetChoices({ feed, newSessionDraft, newSessionPrefs, userId }, entry);
  const putStatuses: number[] = [];
  /** What passes on the clock before each piece of the next file has gone up. */
  const pieces: number[] = [];
  const road = new SendRoad({
    api,
    choices,
    storage,
    scheduler: clock.scheduler,
    randomId: runtime.randomId,
    userId: () => userId,
    getToken: auth.getToken,
    read: async (uri) => ({ body: new Blob([uri]), size: uri === "blank" ? 0 : uri.length }),
    async put(_url, _body, _type, onProgress) {
      for (const ms of pieces.splice(0)) {
        vi.setSystemTime(Date.now() + ms);
        onProgress?.();
      }
      return putStatuses.shift() ?? 200;
    },
  });
  const known = service.sessions.ownedBy(userId).length;
  return {
    service,
    clock,
    lost,
    storage,
    choices,
    road,
    putStatuses,
    pieces,
    newSessionDraft,
    open: choices.open,
    remembered: () => newSessionPrefs.read(userId),
    sent: (id: string) => calls.filter(([called]) => called === id).map(([, params]) => params),
    created: () =>
      service.sessions
        .ownedBy(userId)
        .slice(known)
        .map(({ record }) => record),
    send: (text = "Hello", files: StagedAttachment[] = [], locale: Locale = "en") =>
      road.send(() => ({ text, files }), translatorFor(locale)),
  };
}

test("a press before anything has loaded still starts where and with what was remembered", async () => {
  const model = { harness: "codex", model: "gpt-6" } as const;
  const prefs = { host: "mch_desk", projectId: "prj_seeds", model, effort: "high" } as const;
  const { open, send, created, sent } = await prepare({ prefs, confirmed: false });
  open();
  const [first, second] = await Promise.all([send("  Hello\n"), send()]);
  expect([first.kind, second.kind]).toEqual(["sent", "nothing"]);
  expect(created()).toMatchObject([
    { ...model, reasoning_effort: "high", exec_machine_id: "mch_desk", project_id: "prj_seeds" },
  ]);
  expect(created()[0]?.permission_mode).toBe("full");
  expect(sent("session.SendMessage")).toMatchObject([{ text: "Hello" }]);
  expect(sent("catalog.ListModelChoices")).toContainEqual({ harness: "codex" });
  expect(sent("machine.ListMachines")).toHaveLength(1);
});

const beyondPlan = { harness: "claude_code", model: "claude-opus-5-long" } as const;

test.each([
  ["remembered", { prefs: { model: beyondPlan } }, undefined],
  ["drafted before the app ended", {}, beyondPlan],
])(
  "a model that was %s starts on the subscription, where the plan can't run it",
  async (...given) => {
    const [, setting, drafted] = given;
    const { open, send, created, newSessionDraft } = await prepare(setting);
    if (drafted) newSessionDraft.update(drafted);
    open();
    expect((await send()).kind).toBe("sent");
    expect(created()).toMatchObject([
      { ...beyondPlan, credential_source: "user_subscription", source_ref: "sub_claude" },
    ]);
  },
);

test("a start waits for each list that may rule out a choice, also without its sheet", async () => {
  const model = { harness: "codex", model: "retired" } as const;
  const { open, send, created, service, newSessionDraft, clock } = await prepare({
    prefs: { model, effort: "high" },
  });
  service.models.of(userId).lastChoice = { harness: "hermes", model: "gone" };
  newSessionDraft.update({
    harness: "pi",
    model: "removed",
    radazevid: true,
    permission_mode: "ask",
  });
  service.trouble.call({ operation: "catalog.ListModelChoices", hold: true });
  const close = open();
  const sent = send();
  await clock.settle();
  close();
  service.trouble.release();
  expect((await sent).kind).toBe("sent");
  expect(created()).toMatchObject([
    { model: "claude-sonnet-5", reasoning_effort: "high", permission_mode: "ask" },
  ]);
  expect(created()[0]?.radazevid).toBeUndefined();
});

test("however the attempts fail, there is one session, one message, and no file goes up twice", async () => {
  const { open, send, service, created, sent, putStatuses, road } = await prepare();
  open();
  const [a, b, c] = [file("a"), file("b"), file("c")];
  service.trouble.call({ operation: "session.CreateSession", cut: true, afterEffect: true });
  expect(await send("", [a, b], "zh-CN")).toMatchObject({
    text: expect.stringMatching(/^网络连接失败/),
  });

  putStatuses.push(200, 500);
  expect(await send("", [a, b])).toEqual({
    kind: "failed",
    text: "Couldn’t upload attachments: HTTP 500",
  });
  expect(await send("", [a, file("blank")])).toMatchObject({
    text: "Couldn’t upload attachments: “blank.txt” is empty",
  });

  for (const proxy of [{ status: 500 }, { status: 404, page: true }]) {
    service.trouble.call({ operation: "session.SendMessage", ...proxy });
    expect((await send("", [a, c])).kind).toBe("failed");
  }
  expect(road.store.getState().busy).toBe(false);
  await send("", [a, c]);

  expect(created()).toHaveLength(1);
  expect(sent("session.CreateAttachmentUpload")).toMatchObject(
    ["a.txt", "b.txt", "c.txt"].map((name) => ({ name })),
  );
  const [failed, ...others] = sent("session.SendMessage");
  expect(others).toEqual([failed, failed]);
  expect(failed).toMatchObject({ attachments: [{ name: "a.txt" }, { name: "c.txt" }] });
  expect(failed).not.toHaveProperty("text");
});

test("after its session was deleted on another device, the next press makes another one", async () => {
  const { open, send, service, created, sent, road } = await prepare();
  open();
  const files = [file("a")];
  service.trouble.call({ operation: "session.SendMessage", status: 500 });
  await send("Hello", files);
  const [first] = created();
  if (first)
    service.sessions.change(service.sessions.get(userId, first.session_id), { state: "deleted" });
  expect((await send("Hello", files)).kind).toBe("failed");
  expect(road.store.getState()).toEqual({ busy: false, settled: false });
  await send("Hello", files);
  expect([created().length, sent("session.CreateAttachmentUpload").length]).toEqual([1, 2]);
});

test.each([
  ["Hello", 1],
  ["Hello, and hurry", 2],
])("after a lost reply, sending %j loses nothing and doubles nothing", async (again, arrived) => {
  const { open, send, service, created } = await prepare();
  open();
  service.trouble.call({ operation: "session.SendMessage", cut: true, afterEffect: true });
  service.trouble.call({ operation: "messaging.FetchMessages", status: 500 });
  expect((await send("Hello")).kind).toBe("failed");
  expect((await send(again)).kind).toBe("sent");
  const accepted = created().map(
    (record) => service.sessions.get(userId, record.session_id).accepted.size,
  );
  expect(accepted).toEqual([arrived]);
});

const MINUTE = 60_000;

test.each([
  ["that took its time", [4, 4, 4], 1],
  ["over which the phone slept", [1, 8 * 60, 1], 0],
])(
  "after an upload %s, of %j minutes, the message goes out by itself %i times",
  async (_, minutes, times) => {
    vi.useFakeTimers({ toFake: ["Date"] });
    onTestFinished(() => void vi.useRealTimers());
    const { open, send, sent, pieces } = await prepare();
    open();
    pieces.push(...minutes.map((each) => each * MINUTE));
    await send("Hello", [file("a")]);
    expect(sent("session.SendMessage")).toHaveLength(times);
    await send("Hello", [file("a")]);
    expect(sent("session.SendMessage")).toHaveLength(times + 1);
    expect(sent("session.CreateAttachmentUpload")).toHaveLength(1);
  },
);

test.each(["session.CreateSession", "session.SendMessage"])(
  "%s without an answer isn’t left to the system, which would send it when the phone wakes",
  async (operation) => {
    const { open, send, service, created, clock } = await prepare();
    open();
    service.trouble.call({ operation, hold: true });
    const sending = send();
    await clock.advance(30_000);
    expect(await sending).toEqual({ kind: "failed", text: "Send timed out" });
    service.trouble.release();
    expect((await send()).kind).toBe("sent");
    expect(created()).toHaveLength(1);
  },
);

test("a first message that has arrived is sent, though the phone slept over the reply", async () => {
  const { open, send, service, clock } = await prepare();
  open();
  service.trouble.call({ operation: "session.SendMessage", hold: true, afterEffect: true });
  const sending = send();
  await clock.advance(30_000);
  expect((await sending).kind).toBe("sent");
  service.trouble.release();
});

test("no session is made if the phone slept while its sheet still loaded", async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  onTestFinished(() => void vi.useRealTimers());
  const model = { harness: "codex", model: "gpt-6" } as const;
  const { open, send, service, created, clock } = await prepare({ prefs: { model } });
  service.trouble.call({ operation: "catalog.ListModelChoices", hold: true });
  open();
  const sending = send();
  await clock.settle();
  vi.setSystemTime(Date.now() + 8 * 60 * MINUTE);
  service.trouble.release();
  expect(await sending).toEqual({ kind: "failed", text: "Send timed out" });
  expect(created()).toEqual([]);
});

test("nothing is created for an empty message or in a place that can't take it", async () => {
  const { open, send, created } = await prepare({ entry: { entryProjectId: "prj_weather" } });
  open();
  expect(await send(" \n")).toEqual({ kind: "nothing" });
  expect(await send()).toMatchObject({ text: "Device offline. Try again when it’s back online." });
  expect(created()).toEqual([]);
});

test("machines that can't be loaded hold nothing back, and aren't taken for removed", async () => {
  const { open, send, service, choices } = await prepare({ entry: { execMachineId: "mch_desk" } });
  service.trouble.call({ operation: "machine.ListMachines", status: 500 });
  open();
  expect((await send()).kind).toBe("sent");
  expect(folderStatus(choices.plan().ctx, "prj_weather").block).toBe("device_unknown");
});

test("the first session in the cloud waits for admin access to be accepted, and only then goes on", async () => {
  const { open, send, road, storage, created } = await prepare({ confirmed: false });
  open();
  expect((await send()).kind).toBe("confirm");
  expect(await road.mayResume()).toBe(false);
  expect((await send()).kind).toBe("confirm");
  expect(created()).toEqual([]);
  await markVmAdminConfirmed(storage, userId);
  expect([await road.mayResume(), await road.mayResume()]).toEqual([true, false]);
  expect((await send()).kind).toBe("sent");
});

test("no session starts untold of admin access because a token got lost on the way", async () => {
  const { open, send, created, lost, clock } = await prepare({ confirmed: false });
  open();
  await clock.settle();
  lost.tokens = 1;
  expect((await send()).kind).toBe("confirm");
  lost.tokens = 2;
  expect(await send()).toEqual({
    kind: "failed",
    text: "No network connection. Try again later",
  });
  expect(created()).toEqual([]);
});

test.each([
  [{ host: "mch_desk" }, /^This session can’t run right now\.$/],
  [{}, /hasn’t started\. You can change the run location to one of your devices\.$/],
  [{ projectId: "prj_tides" }, /hasn’t started\.$/],
])("without a plan, %o is told what it can do", async (prefs, text) => {
  const { open, send, service, clock } = await prepare({ prefs });
  open();
  await clock.settle();
  service.trouble.call({ operation: "session.CreateSession", code: "PLAN_REQUIRED" });
  expect(await send()).toEqual({ kind: "failed", text: expect.stringMatching(text) });
});

test.each([
  ["was refused", { code: "PLAN_REQUIRED" }, /devices\.$/, [undefined, "mch_desk"]],
  ["may have arrived", { cut: true }, /started\.$/, [undefined]],
])(
  "after a message that %s, %o, the user is told %s, and picks of a place make sessions on %j",
  async (_, trouble, told, places) => {
    const { open, send, service, created, choices, road } = await prepare();
    open();
    for (const each of [trouble, { code: "PLAN_REQUIRED" }])
      service.trouble.call({ operation: "session.SendMessage", ...each });
    await send();
    expect(await send()).toEqual({ kind: "failed", text: expect.stringMatching(told) });
    expect(created()).toHaveLength(1);
    expect(road.store.getState().settled).toBe(places.length === 1);
    choices.pickHost("mch_desk");
    expect((await send()).kind).toBe("sent");
    expect(created().map(({ exec_machine_id }) => exec_machine_id)).toEqual(places);
  },
);

test("picks are remembered, and of the draft only what was chosen through the model chip", async () => {
  const { open, choices, newSessionDraft, remembered, clock } = await prepare({
    prefs: { effort: "low" },
  });
  open();
  await clock.settle();
  choices.pickHost("mch_desk");
  choices.pickHost("mch_shed");
  choices.pickProject("prj_seeds");
  newSessionDraft.update({ permission_mode: "ask" });
  const place = { host: "mch_desk", projectId: "prj_seeds", effort: "low" };
  expect(await remembered()).toEqual(place);

  const model = { harness: "codex", model: "gpt-6" } as const;
  choices.chooseModel();
  newSessionDraft.update(model);
  choices.returned();
  newSessionDraft.reset();
  expect(await remembered()).toEqual({ ...place, model });
});
