import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { createMemoryStorage } from "@testing/memoryStorage";
import { expect, test, vi } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import type { PromptRequest } from "@/design/kit/overlays/usePrompt";
import { OpenSignIn } from "./openSignIn";
import { loginErrorText, SubscriptionSignIn } from "./subscriptionSignIn";

const MINUTE = 60_000;

/** A sign-in of Mara's against the local service, and a browser in which the test answers its page. */
function startSignIn({ agrees = true } = {}) {
  const { runtime, auth, clock, service, network } = startLocalService({ scenario: "busy" });
  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  const pages: string[] = [];
  const done: (string | undefined)[] = [];
  const errors: string[] = [];
  const prompts: PromptRequest[] = [];
  let open: PromptRequest | null = null;
  const storage = createMemoryStorage();
  const create = () =>
    new SubscriptionSignIn({
      api,
      open: new OpenSignIn(storage),
      scheduler: clock.scheduler,
      now: clock.wall,
      confirm: async () => agrees,
      prompt(request) {
        open = request;
        if (request) prompts.push(request);
      },
      openExternal: (address) => pages.push(address),
      onDone: ({ name }) => done.push(name),
      onError: (text) => errors.push(text),
    });
  const signIn = create();
  return {
    signIn,
    /** As the app does when it is opened again. */
    create,
    service,
    clock,
    network,
    pages,
    done,
    errors,
    prompts,
    state: () => signIn.store.getState(),
    prompt: () => open,
    atService: () => service.signIns.openOf("usr_mara")?.login.status,
    /** Answers the page that was opened last, and gives what it says to paste. */
    async answer(fields: Record<string, string> = { decision: "allow" }) {
      const reply = await runtime.http.send({
        method: "POST",
        url: pages.at(-1) ?? "",
        headers: { "Content-Type": "application/x-www-form-urlencoded" },
        body: String(new URLSearchParams(fields)),
      });
      return /<pre>(.*)<\/pre>/.exec(await reply.text())?.[1] ?? "";
    },
    /** Submits the open prompt, which closes it. */
    async paste(text: string) {
      const request = open;
      open = null;
      request?.onSubmit(text);
      await clock.settle();
    },
  };
}

test("a new ChatGPT account completes by itself once its code was entered on the page", async () => {
  const { signIn, clock, pages, done, answer, state, atService } = startSignIn();
  await signIn.start({ provider: "chatgpt", name: "Atelier" });
  await clock.advance(10_000);
  expect(pages).toHaveLength(1);
  expect(state()).toMatchObject({ waiting: true, stalled: false });

  await answer({ decision: "allow", user_code: state().login?.user_code ?? "" });
  await clock.advance(2000);
  expect(done).toEqual(["Atelier"]);
  expect(state().waiting).toBe(false);
  expect([atService(), clock.pending()]).toEqual([undefined, 0]);
});

test("a wrong paste is asked for again, and one that a lost connection stopped is kept", async () => {
  const { signIn, clock, prompts, prompt, paste, done, errors, answer, network } = startSignIn();
  await signIn.start({ provider: "claude", name: "Atelier" });
  const code = await answer();
  await clock.advance(6000);
  expect(prompts.map(({ title }) => title)).toEqual(["Paste the code"]);

  for (const round of [1, 2]) {
    await paste("something else");
    expect(errors).toHaveLength(round);
    await clock.advance(2000);
    expect(prompt()?.message).toMatch(/^That isn’t the code/);
  }
  await paste("  ");
  await clock.advance(6000);
  // Left alone, since nothing new has happened.
  expect(prompt()).toBeNull();

  network.online = false;
  prompts.at(-1)?.onSubmit(code);
  await clock.advance(1500);
  expect(errors.at(-1)).toBe("Couldn’t connect. Try again.");
  network.online = true;
  await clock.advance(10_000);
  expect(prompt()?.value).toBe(code);
  await paste(` ${code} `);
  expect(done).toEqual(["Atelier"]);
});

test("whoever closed the page, or the question for its code, opens them again", async () => {
  const { signIn, clock, pages, prompts, prompt, answer, paste, done } = startSignIn();
  await signIn.start({ provider: "claude", name: "Atelier" });
  signIn.reopenPage();
  expect(pages).toHaveLength(2);

  await answer();
  await clock.advance(2000);
  await paste("");
  // The code wasn't copied, so the page is asked for another.
  signIn.reopenPage();
  const code = await answer();
  await clock.advance(2000);
  expect(prompts).toHaveLength(2);
  await paste("");
  signIn.reopenPrompt();
  expect(prompt()?.title).toBe("Paste the code");
  await paste(code);
  expect(done).toEqual(["Atelier"]);
});

test("however a sign-in is left, the service holds none and the next starts", async () => {
  const { signIn, clock, service, pages, errors, state, atService } = startSignIn();
  const start = () => signIn.start({ provider: "claude", name: "Atelier" });
  await start();
  expect(atService()).toBe("awaiting_user");
  signIn.cancel();
  await clock.settle();
  expect(atService()).toBeUndefined();

  // Left while the service is being asked: its answer opens nothing.
  service.trouble.call({ operation: "account.StartSubscriptionLogin", hold: true });
  const late = start();
  await clock.settle();
  signIn.cancel();
  service.trouble.release();
  await late;
  await clock.settle();
  expect([pages.length, state().waiting, atService()]).toEqual([1, false, undefined]);

  // Only the answer gets lost.
  service.trouble.call({
    operation: "account.StartSubscriptionLogin",
    cut: true,
    afterEffect: true,
  });
  const retried = start();
  await clock.advance(2000);
  await retried;
  expect([pages.length, errors]).toEqual([2, []]);

  // Nobody comes back from the browser.
  await clock.advance(6 * MINUTE);
  expect(errors).toEqual(["The sign-in link expired. Try again."]);
  expect([state().waiting, clock.pending()]).toEqual([false, 0]);
  await start();
  expect(pages).toHaveLength(3);
});

test("one that was left without a word gives way to the next, but not one of another device", async () => {
  const { signIn, create, service, clock, pages, errors, network, atService } = startSignIn();
  await signIn.start({ provider: "claude", name: "Atelier" });
  // The system has closed the app.
  await create().start({ provider: "chatgpt", accountId: "sub_chatgpt" });
  expect([pages.length, errors]).toEqual([2, []]);

  const offline = create();
  await offline.start({ provider: "claude", name: "Atelier" });
  network.online = false;
  offline.cancel();
  await clock.advance(10_000);
  network.online = true;
  expect(atService()).toBe("awaiting_user");
  await offline.start({ provider: "claude", name: "Atelier" });
  expect([pages.length, errors]).toEqual([4, []]);
  offline.cancel();
  await clock.settle();

  service.signIns.begin({ userId: "usr_mara", provider: "claude" }, "");
  await offline.start({ provider: "claude", name: "Atelier" });
  expect(errors).toEqual(["Another sign-in is in progress. Finish or cancel it first."]);
});

test("the browser opens once the device has kept which sign-in it is for", async () => {
  let keep = () => {};
  const kept = new Promise<void>((resolve) => {
    keep = resolve;
  });
  vi.spyOn(OpenSignIn.prototype, "remember").mockReturnValueOnce(kept);
  const { signIn, clock, pages } = startSignIn();
  const started = signIn.start({ provider: "claude", name: "Atelier" });
  await clock.settle();
  expect(pages).toEqual([]);
  keep();
  await started;
  expect(pages).toHaveLength(1);
});

test("a service that can't be asked stalls the sign-in, which goes on when it is asked again", async () => {
  const { signIn, clock, service, errors, state, done, answer } = startSignIn();
  await signIn.start({ provider: "chatgpt", name: "Atelier" });
  const { user_code = "" } = state().login ?? {};
  service.trouble.call({
    operation: "account.GetSubscriptionLogin",
    code: "NOT_FOUND",
    times: 5,
  });
  // 2, 4, 8, 16 and 30 seconds apart.
  await clock.advance(59_000);
  expect(state().stalled).toBe(false);
  await clock.advance(1000);
  expect(state()).toMatchObject({ stalled: true, waiting: true });
  expect(errors).toEqual(["Couldn’t check the sign-in status."]);

  await answer({ decision: "allow", user_code });
  signIn.retry();
  expect(state().stalled).toBe(false);
  await clock.advance(2000);
  expect(done).toEqual(["Atelier"]);
});

test("who declines the terms sends nothing, and a refused start says why", async () => {
  const declined = startSignIn({ agrees: false });
  await declined.signIn.start({ provider: "claude", name: "Atelier" });
  expect([declined.state().waiting, declined.atService()]).toEqual([false, undefined]);

  const { signIn, service, errors, state } = startSignIn();
  await signIn.start({ provider: "claude", name: "CLAUDE" });
  service.machines.of("usr_mara").change({ machine_id: "mch_cloud", status: "offline" });
  await signIn.start({ provider: "claude", name: "Atelier" });
  expect(errors).toEqual([
    "Another account already uses this name",
    "Start your cloud computer first",
  ]);
  expect(state().waiting).toBe(false);
  expect(loginErrorText(new Error("?"))).toBe("Couldn’t connect. Try again.");
});
