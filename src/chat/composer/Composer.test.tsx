import { createMemoryStorage } from "@testing/memoryStorage";
import { byRole, press, render, type } from "@testing/render";
import { scriptedAuth } from "@testing/scriptedAuth";
import { watchToast } from "@testing/watchToast";
import { act, createRef } from "react";
import { SafeAreaInsetsContext } from "react-native-safe-area-context";
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { createStore } from "zustand/vanilla";
import { SILENCE } from "@/common/voice/levels";
import type { SendOptions } from "@/core/outbox/outbox";
import type { OutboxSendResult } from "@/core/outbox/outboxEntry";
import { announcer } from "@/design/layers/announcer.web";
import { platformScheduler } from "@/services/platform/scheduler";
import { SignedInServices } from "@/services/SignedInServices";
import type { Services } from "@/services/services";
import { bindScopeToAuth, createSignedInScope } from "@/services/signedInScope";
import { ServicesProvider } from "@/services/useServices";
import { Composer } from "./Composer";
import type { AttachmentsPart, VoicePart } from "./composerParts";
import type { ComposerHandle, ComposerProps } from "./composerProps";

/** What has been handed over for sending: session, text, options. */
let sent: [string, string, SendOptions | undefined][];
let sendResult: Partial<OutboxSendResult>;
/** Ends the requests to stop a turn. */
let stops: ((error?: Error) => void)[];
let signIn: (user: string) => Promise<void>;
let view: (props?: Partial<ComposerProps>) => React.ReactNode;

beforeEach(() => {
  sent = [];
  sendResult = { ok: true };
  stops = [];
  const auth = scriptedAuth("ada");
  signIn = (next) => act(async () => auth.change(next));
  const services = {
    scope: createSignedInScope<Services>(
      (hasEnded) => ({ ...services, hasSignedOut: hasEnded }),
      auth,
    ),
    platform: { auth, storage: createMemoryStorage() },
    runtime: { randomId: () => "id", scheduler: platformScheduler },
    outbox: {
      send: async (session: string, _id: string, text: string, options?: SendOptions) => {
        sent.push([session, text, options]);
        return sendResult;
      },
    },
    api: {
      call: () =>
        new Promise<void>((resolve, reject) => {
          stops.push((error) => (error ? reject(error) : resolve()));
        }),
    },
  } as unknown as Services;
  bindScopeToAuth(services.scope, auth);
  view = (props) => (
    <ServicesProvider value={services}>
      <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
        <SignedInServices>
          <Composer sessionId="a" running={false} steerSupported delivery="queue" {...props} />
        </SignedInServices>
      </SafeAreaInsetsContext>
    </ServicesProvider>
  );
});

function input(): HTMLTextAreaElement {
  const field = document.querySelector("textarea");
  if (!field) throw new Error("no input");
  return field;
}

const isDisabled = (name: string) =>
  byRole("button", name).getAttribute("aria-disabled") === "true";
const shownToast = watchToast();

test("a text stays with its session, and with its user", async () => {
  const { draw } = await render(view());
  await type(input(), "for a");
  await draw(view({ sessionId: "b" }));
  expect(input().value).toBe("");
  await type(input(), "for b");
  await press(byRole("button", "Send"));
  expect([sent, input().value]).toEqual([[["b", "for b", {}]], ""]);
  await draw(view());
  expect(input().value).toBe("for a");
  await signIn("bob");
  expect(input().value).toBe("");
});

test("a message to a working agent says how it is to be delivered", async () => {
  const { draw } = await render(view({ running: true }));
  await type(input(), "  wait \n");
  await press(byRole("button", "Queue"));
  await draw(view({ running: true, delivery: "steer" }));
  await type(input(), "   ");
  // Nothing to send yet.
  byRole("button", "Stop");
  await type(input(), "left");
  sendResult = { ok: true, delivery: "queue" };
  await press(byRole("button", "Steer"));
  expect(sent).toEqual([
    ["a", "wait", { delivery: "queue" }],
    ["a", "left", { delivery: "steer" }],
  ]);
  expect(shownToast()).toBe("Couldn’t steer · queued instead");
});

const files = (state: Partial<ReturnType<AttachmentsPart["sendState"]>>): AttachmentsPart => ({
  count: 1,
  sendState: () => ({ refs: [], ...state }),
  chip: null,
  tray: null,
  clear: vi.fn(),
  restoreBlock: () => null,
});

test.each([
  ["This session is archived", "This session is archived", files({ blocked: "uploading" })],
  ["Wait for attachments to finish uploading", undefined, files({ blocked: "uploading" })],
  ["Retry or remove the attachments that didn’t upload", undefined, files({ blocked: "failed" })],
])("%s: text and attachments are kept", async (message, blocked, attachments) => {
  await render(view({ blocked, attachments }));
  await type(input(), "hello");
  await press(byRole("button", "Send"));
  expect([shownToast(), input().value, sent]).toEqual([message, "hello", []]);
  expect(attachments.clear).not.toHaveBeenCalled();
});

test("attachments go along, also without a text", async () => {
  const attachments = files({ refs: [{ kind: "image", ref: "f1" }] });
  await render(view({ attachments }));
  await press(byRole("button", "Send"));
  expect(sent).toEqual([["a", "", { attachments: [{ kind: "image", ref: "f1" }] }]]);
  expect(attachments.clear).toHaveBeenCalled();
});

/** Longer than a double press takes. */
const rest = () => act(async () => void vi.advanceTimersByTime(700));

test("the second press on Send isn’t one on the Stop that takes its place", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { draw } = await render(view({ running: true }));
  // The chat has just opened, by a press on "Start" in the same place.
  await press(byRole("button", "Stop"));
  await rest();
  await type(input(), "more");
  await press(byRole("button", "Queue"));
  await press(byRole("button", "Stop"));
  await rest();
  await draw(view({ running: true, sessionId: "b" }));
  await press(byRole("button", "Stop"));
  expect(stops).toHaveLength(0);
  await rest();
  await press(byRole("button", "Stop"));
  expect(stops).toHaveLength(1);
});

test("a turn is stopped once; when that fails, it can be tried again", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  await render(view({ running: true }));
  await rest();
  await press(byRole("button", "Stop"));
  await press(byRole("button", "Stop"));
  expect([stops.length, isDisabled("Stop")]).toEqual([1, true]);
  await act(async () => stops[0]?.(new Error("no answer")));
  expect([shownToast(), isDisabled("Stop")]).toEqual(["no answer", false]);
  await press(byRole("button", "Stop"));
  await act(async () => void vi.advanceTimersByTime(15_000));
  expect([shownToast(), isDisabled("Stop")]).toEqual(["No response in time. Try again.", false]);
  await press(byRole("button", "Stop"));
  await act(async () => stops[2]?.());
  expect(shownToast()).toBe("Stopped · changes kept");
});

test("the last words of a dictation are sent too, only once, and not after a cancel or a sign-out", async () => {
  let end = (_text: string) => {};
  const voice: VoicePart = {
    dictates: true,
    recording: true,
    levels: createStore(() => SILENCE),
    start: () => {},
    cancel: () => {},
    stop: () =>
      new Promise((resolve) => {
        end = resolve;
      }),
  };
  await render(view({ voice, running: true }));
  await type(input(), "run the");
  await press(byRole("button", "Send"));
  await press(byRole("button", "Send"));
  expect(sent).toEqual([]);
  await act(async () => end("run the tests"));
  expect([sent, input().value]).toEqual([[["a", "run the tests", { delivery: "queue" }]], ""]);

  const cancel = () => press(byRole("button", "Cancel recording"));
  for (const prevent of [() => signIn("bob"), cancel]) {
    await type(input(), "and the");
    await press(byRole("button", "Send"));
    await prevent();
    await act(async () => end("and"));
    expect(sent).toHaveLength(1);
  }
});

test("a text handed in takes the draft’s place or stands below it", async () => {
  const ref = createRef<ComposerHandle>();
  await render(view({ ref }));
  const fill = (text: string, append?: boolean) => act(async () => ref.current?.fill(text, append));
  await type(input(), "  \n");
  await fill("first", true);
  await fill("second", true);
  await fill("", true);
  expect(input().value).toBe("first\nsecond");
  await fill("third");
  expect(input().value).toBe("third");
});

test("the ring tells in figures what is used and what is left, by ear too", async () => {
  const { host } = await render(view({ contextUsed: 168_500, contextWindow: 200_000 }));
  await press(byRole("button", "Context used 84%"));
  await act(() => new Promise((resolve) => setTimeout(resolve)));
  const figures = "16% left (169K used / 200K)";
  expect(host.textContent).toContain(figures);
  expect(announcer.textContent).toContain(figures);
});
