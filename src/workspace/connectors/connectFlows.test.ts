/*
 * Runs ConnectFlows against a local service with a clock that the tests move, playing the
 * browser's part themselves. A test starts an attempt, answers the page it opened and then either
 * follows the link back or lets a check find the grant. These two ways can overlap, so many cases
 * make sure that an attempt ends once, with the right reason, and that late news doesn't touch a
 * newer attempt. The last table checks callbackAction alone.
 */
import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import { clientUntil } from "@/services/clientUntil";
import { createConnectorOAuthPort } from "@/services/platform/device/connectorOAuth";
import { ConnectFlows, callbackAction } from "./connectFlows";

const MINUTE = 60_000;

/** Flows against the local service, and a browser in which a test answers the page that they open. */
function startFlows(userId = "usr_jonas") {
  const { runtime, auth, clock, service } = startLocalService({ scenario: "busy", userId });
  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  // Does nothing until the port subscribes through onLink; from then on comeBack delivers its
  // links to the port's listener.
  let openLink = (_url: string) => {};
  const links = {
    initial: async () => null,
    onLink(listener: (url: string) => void) {
      openLink = listener;
      return () => {};
    },
  };
  // The port and the flows share one clock, because a callback's arrival is compared with the
  // start of the attempt.
  const port = createConnectorOAuthPort({ client: "desktop", links }, "corvane", clock.wall);
  const pages: string[] = [];
  const announced: string[] = [];
  let signedOut = false;
  const flows = new ConnectFlows({
    api: clientUntil(() => signedOut, api),
    port,
    openExternal: (address) => pages.push(address),
    announce: (name, account) => announced.push(`${name} · ${account}`),
    now: clock.wall,
  });

  /** Answers the page that was opened last, and gives the link that leads back. */
  const answer = async (decision: "allow" | "cancel", page = pages.at(-1) ?? "") => {
    // Posts the form as the authorisation page would. The reply redirects back to the app, and its
    // location is the link that comeBack takes.
    const reply = await runtime.http.send({
      method: "POST",
      url: page,
      headers: { "Content-Type": "application/x-www-form-urlencoded" },
      body: `decision=${decision}&reading=on`,
    });
    return reply.headers.location ?? "";
  };
  return {
    api,
    flows,
    service,
    clock,
    pages,
    announced,
    answer,
    start: (provider: string, tier?: string) => flows.start({ provider, name: provider, tier }),
    state: (provider: string) => {
      const flow = flows.flow(provider);
      // Undefined means that there is no attempt, which differs from a waiting one without a
      // reason, ["wait", undefined].
      return flow && [flow.step, flow.reason];
    },
    // The order matters: requests under way must already count as those of a user who has gone
    // when dispose clears the attempts.
    signOut() {
      signedOut = true;
      flows.dispose();
    },
    // Returns after the work set off by the link has settled, so a state read next is the outcome.
    async comeBack(link: string) {
      openLink(link);
      await clock.settle();
    },
  };
}

test("a token finishes the connection, which is reported once although a check finds it too", async () => {
  const { flows, start, state, answer, comeBack, announced, clock } = startFlows();
  const connected: unknown[] = [];
  flows.onConnected("linear", (grants) => connected.push(grants.length));
  // Two quick presses.
  await Promise.all([start("linear"), start("linear")]);
  expect(state("linear")).toEqual(["wait", undefined]);
  await flows.check("linear");
  // Nothing was allowed yet, so the check finds no grant and the attempt goes on.
  expect(state("linear")).toEqual(["wait", undefined]);

  const link = await answer("allow");
  const back = comeBack(link);
  // The callback and two checks all run into the same new grant. The first to report it records
  // the attempt's id, and the others then find it covered.
  await Promise.all([
    back,
    flows.check("linear"),
    clock.settle().then(() => flows.check("linear")),
  ]);
  expect([connected, announced]).toEqual([[1], ["linear · jonas@example.com"]]);
  expect(state("linear")).toBeUndefined();
});

test("polling alone finds a grant, also a renewed one", async () => {
  const { api, flows, start, state, answer, announced, clock } = startFlows("usr_mara");
  await start("github");
  await answer("allow");
  await flows.check("github");
  expect(announced).toEqual(["github · mara-lindqvist"]);

  const { grants = [] } = await api.call("connector.ListGrants");
  const grant = grants.find((each) => each.provider === "github" && each.status === "active");
  // The active grant's signature becomes the baseline, so the check right after the start still
  // waits. Only after the renewal does the signature differ, which makes the second report.
  await flows.start({ provider: "github", name: "github", grant });
  await flows.check("github");
  expect(state("github")).toEqual(["wait", undefined]);
  await clock.advance(1000);
  await answer("allow");
  await flows.check("github");
  expect(announced).toHaveLength(2);
});

test("a grant that was renewed without a trace counts once the browser says so", async () => {
  const { api, flows, state, comeBack, announced, service, clock } = startFlows("usr_mara");
  const { grants = [] } = await api.call("connector.ListGrants");
  const grant = grants.find((each) => each.provider === "github" && each.status === "active");
  await flows.start({ provider: "github", name: "github", grant });
  // The callback says "connected", but the list can't be read at that moment, so the attempt has
  // to keep waiting.
  service.trouble.call({ operation: "connector.ListGrants", code: "FORBIDDEN" });
  await comeBack("corvane://oauth/github/callback?status=connected");
  expect(state("github")).toEqual(["wait", undefined]);
  await clock.advance(1000);
  // The grant looks as it did at the start. It counts now because the callback dropped the
  // baseline, so any active grant will do.
  await flows.check("github");
  expect(announced).toEqual(["github · mara-lindqvist"]);
});

test("a refusal, a spent token and an expired page end the attempt, each with its reason", async () => {
  const { flows, start, state, answer, comeBack, clock, service } = startFlows();
  await start("linear");
  await comeBack(await answer("cancel"));
  expect(state("linear")).toEqual(["fail", "access_denied"]);

  await start("linear");
  const link = await answer("allow");
  // Too late for the token but not for the attempt itself, so the reason is the rejected token and
  // not "expired".
  await clock.advance(5 * MINUTE);
  await comeBack(link);
  expect(state("linear")).toEqual(["fail", "finish_rejected"]);

  await start("linear");
  service.trouble.call({ operation: "connector.ListGrants", code: "FORBIDDEN" });
  // The attempt's time is up, yet the first check can't get the list and must not call it expired:
  // a grant might be there. The second check reads the list, finds none and ends the attempt.
  await clock.advance(10 * MINUTE);
  await flows.check("linear");
  expect(state("linear")).toEqual(["wait", undefined]);
  await flows.check("linear");
  expect(state("linear")).toEqual(["fail", "expired"]);

  await start("figma");
  // The service doesn't implement this connector, which start turns into a failed attempt instead
  // of throwing.
  expect(state("figma")).toEqual(["fail", "not_configured"]);
});

test("what came back for an attempt that was given up doesn't end the next one", async () => {
  const { flows, start, state, answer, comeBack, clock } = startFlows();
  await start("linear");
  // Except for Gmail, cancelling removes the attempt, so the refusal that comes back next has
  // nothing to end.
  flows.cancel("linear");
  await comeBack(await answer("cancel"));
  // Puts the next start clearly after the old callback, which is ignored because it arrived
  // earlier.
  await clock.advance(1000);
  await start("linear");
  expect(state("linear")).toEqual(["wait", undefined]);
});

test("Gmail that was allowed after a cancel is connected, and the page hears of it", async () => {
  const { flows, start, state, answer, comeBack, announced } = startFlows();
  await start("gmail", "read_send");
  flows.cancel("gmail");
  // Gmail's attempt stays as a failure without a reason. That leaves something for the late
  // callback to complete, since callbackAction doesn't ask whether the attempt had failed.
  expect(state("gmail")).toEqual(["fail", undefined]);
  await comeBack(await answer("allow"));
  expect(announced).toEqual(["gmail · jonas@example.com"]);
  expect(state("gmail")).toBeUndefined();
});

test("a callback finishes its connector's attempt and leaves another one's alone", async () => {
  const { start, state, answer, comeBack, announced } = startFlows();
  await start("linear");
  const link = await answer("allow");
  // Two providers wait at the same time. The link names linear, so only that attempt is finished.
  await start("notion");
  await comeBack(link);
  expect(announced).toEqual(["linear · jonas@example.com"]);
  expect([state("linear"), state("notion")]).toEqual([undefined, ["wait", undefined]]);
});

test("a reply that got lost after the token was taken doesn't hide the connection", async () => {
  const { start, answer, comeBack, announced, service, clock } = startFlows();
  await start("linear");
  // The service takes the token but its replies are lost. The flow then looks for the grant before
  // it reports a failure, finds it, and the failure that follows no longer has an attempt to mark.
  service.trouble.call({
    operation: "connector.FinishConnect",
    status: 503,
    afterEffect: true,
    times: 9,
  });
  await comeBack(await answer("allow"));
  await clock.advance(MINUTE);
  expect(announced).toEqual(["linear · jonas@example.com"]);
});

test("once the user has gone, nothing that is under way changes or opens anything", async () => {
  // The collected arrays are the live ones, so whatever would be opened or announced after the
  // sign-out still shows up in them.
  const { flows, start, state, answer, comeBack, signOut, ...seen } = startFlows();
  await start("linear");
  const link = await answer("allow");
  const told: unknown[] = [];
  // Left unfinished on purpose: this start, the failing one for slack and the callback are all
  // under way when the user signs out.
  void start("notion");
  seen.service.trouble.call({ operation: "connector.StartConnect", code: "FORBIDDEN" });
  start("slack").catch((error) => told.push(error));
  const back = comeBack(link);
  signOut();
  await back;
  // The one page is linear's from before the sign-out. Slack's refusal doesn't reach its caller
  // either, which keeps an error from appearing to whoever comes next.
  expect([seen.announced, seen.pages.length, told]).toEqual([[], 1, []]);
  expect([state("linear"), state("notion")]).toEqual([undefined, undefined]);
});

test.each([
  [{ status: "connected" }, { type: "check" }],
  [
    { status: "pending", finish: "token" },
    { type: "finish", finish: "token" },
  ],
  [{ status: "pending" }, { type: "fail", reason: "finish_failed" }],
  [
    { status: "error", reason: "denied" },
    { type: "fail", reason: "denied" },
  ],
  [{ status: "connected", provider: "slack" }, { type: "ignore" }],
  [{ status: "connected", arrivedAt: 4 }, { type: "ignore" }],
] as const)("a callback with %j means %j", (callback, action) => {
  // Each case overrides these defaults. Arriving at 6 is after the start at 5, so only the case
  // with arrivedAt 4 is too early.
  const arrived = { provider: "linear", arrivedAt: 6, ...callback };
  expect(callbackAction(arrived, "linear", { startedAt: 5 })).toEqual(action);
  // Without an attempt, even a successful callback means nothing.
  expect(callbackAction(arrived, "linear", undefined)).toEqual({ type: "ignore" });
});
