import { createClock } from "@testing/clock";
import { byRole, press, render, type } from "@testing/render";
import { eventsOf } from "@testing/sessionLog";
import { act } from "react";
import { expect, test } from "vitest";
import { ApiError } from "@/core/api/errors";
import { applyApprovalEvents, createApprovalsStore } from "@/core/stores/approvalsStore";
import { createSessionsStore } from "@/core/stores/sessionsStore";
import type { Services } from "@/services/services";
import { ServicesProvider } from "@/services/useServices";
import type { ApprovalRequest } from "@/timeline/fold/eventPayloads";
import type { ApprovalRow } from "@/timeline/rows/displayRow";
import { ApprovalCard } from "./ApprovalCard";
import { KeptApprovals, KeptApprovalsCtx } from "./keptApprovals";

type Call = { params: unknown; resolve(reply: unknown): void; reject(error: unknown): void };

async function show(request: ApprovalRequest, outcome: Partial<ApprovalRow> = {}) {
  const approval = { approval_id: "a1", ...request };
  const row: ApprovalRow = {
    key: "k",
    kind: "approval",
    turnId: "1",
    approvalId: "a1",
    approval,
    resolved: false,
    ...outcome,
  };
  const clock = createClock();
  const approvals = createApprovalsStore();
  const sessions = createSessionsStore();
  applyApprovalEvents(approvals, "s1", eventsOf([["approval", approval]]));
  const calls: Call[] = [];
  const seen = { resyncs: 0 };
  const services = {
    api: {
      call: (_operation: string, params: unknown) =>
        new Promise((resolve, reject) => calls.push({ params, resolve, reject })),
    },
    realtime: {
      async resync() {
        seen.resyncs++;
        const resolved = { status: "approval_resolved", approval_id: "a1" };
        applyApprovalEvents(approvals, "s1", eventsOf([["status", resolved]]));
      },
    },
    runtime: { scheduler: clock.scheduler },
    stores: { approvals, sessions },
    scope: { get: () => ({ about: (_sessionId: string, call: Promise<unknown>) => call }) },
  } as unknown as Services;
  const kept = new KeptApprovals();
  const view = (shown: boolean) => (
    <ServicesProvider value={services}>
      <KeptApprovalsCtx value={kept}>{shown ? <ApprovalCard row={row} /> : null}</KeptApprovalsCtx>
    </ServicesProvider>
  );
  const { host, draw } = await render(view(true));
  return {
    host,
    text: () => host.textContent,
    clock,
    calls,
    seen,
    kept,
    sessions,
    sent: () => calls.map(({ params }) => params),
    isAnswering: () => approvals.getState().byId.a1?.answering,
    async scrollAwayAndBack() {
      await draw(view(false));
      await draw(view(true));
    },
  };
}

const tap = (name: string) => press(byRole("button", name));
const fields = () => [...document.querySelectorAll<HTMLInputElement>("input, textarea")];
const write = (at: number, text: string) => type(fields()[at] as HTMLInputElement, text);

const COMMAND = { kind: "permission", tool: "Bash", detail: "make" };
const MAIL = { action: { kind: "gmail_send", to: ["a@b.example"], subject: "Hello" } };
const SECRET = { kind: "secret_request", secret_request: { env_name: "KEY" } };
const HELP = { kind: "desktop_help", detail: "Sign in" };
const options = (...labels: string[]) => labels.map((label) => ({ label }));

test.each<[ApprovalRequest, string, object, string]>([
  [COMMAND, "Approve", { decision: "allow" }, "Allowed oncemake"],
  [COMMAND, "Deny", { decision: "deny" }, "Deniedmake"],
  [
    { ...COMMAND, kind: "unheard_of" },
    "Auto-approve for this session",
    { decision: "allow", scope: "session" },
    "Auto-approved for this sessionmake",
  ],
  [{ kind: "question", ...MAIL }, "Send", { decision: "allow" }, "Sent to 1 recipientHello"],
  [{ kind: "permission", ...MAIL }, "Don’t send", { decision: "deny" }, "Not sentHello"],
  [HELP, "Done", { decision: "allow" }, "Handled on the cloud computer"],
  [SECRET, "Deny", { decision: "deny" }, "Denied"],
  [{ kind: "question", question: "Why?" }, "Skip", { decision: "deny" }, "Denied"],
])("%j is answered with “%s”", async (request, button, answer, pill) => {
  const { text, calls, sent, clock } = await show(request);
  await tap(button);
  await tap(button);
  expect(sent()).toEqual([{ approval_id: "a1", ...answer }]);
  await act(async () => calls[0]?.resolve({}));
  expect(text()).toBe(pill);
  expect(clock.pending()).toBe(0);
});

test.each<[ApprovalRequest, Partial<ApprovalRow>, string]>([
  [HELP, { voided: true }, "This turn ended; the request is no longer active"],
  [HELP, { decision: "deny" }, "DeniedSign in"],
  [COMMAND, {}, "Resolved"],
  [MAIL, { voided: true }, "Not sentHello"],
  [{ kind: "question" }, { decision: "answer", answer: "Blue" }, "AnsweredBlue"],
  [SECRET, { decision: "answer", answer: "hunter2" }, "AnsweredProvided"],
])("%j that ended with %j", async (request, outcome, pill) => {
  const { text } = await show(request, { resolved: true, ...outcome });
  expect(text()).toBe(pill);
});

test.each<[ApprovalRequest, string[]]>([
  [COMMAND, ["Run this command? make"]],
  [{ ...COMMAND, detail: "a ".repeat(90) }, [`Run this command? ${"a ".repeat(40)}…`]],
  [{ kind: "permission", ...MAIL }, ["Send this email? Hello"]],
  [SECRET, ["Needs a secret KEY"]],
  [HELP, ["Agent needs you on the cloud computer"]],
  [{ kind: "question", question: "Why?" }, ["Why?"]],
  [
    { kind: "question", questions: [{ question: "Who?" }, { question: "When?" }] },
    ["Question for you", "Who?", "When?"],
  ],
])("by ear %j is told from other cards by the names of its groups", async (request, names) => {
  const { host } = await show(request);
  const groups = [...host.querySelectorAll("[role=group]")];
  expect(groups.map((group) => group.getAttribute("aria-label"))).toEqual(names);
});

test.each<[ApprovalRequest, string]>([
  [{ kind: "sensitive_path", detail: "/etc" }, "Allow access to this location?/etc"],
  [{ kind: "sensitive_path" }, "Allow this?"],
  [{ kind: "unheard_of" }, "Allow this?"],
])("%j is no command, and is never allowed for the whole session", async (request, asked) => {
  const { text } = await show(request);
  expect(text()).toBe(`Needs your OK${asked}DenyApprove`);
});

test("after 15 s of silence the card takes an answer again, and the late one is not heard", async () => {
  const { host, text, calls, clock, isAnswering } = await show(COMMAND);
  await tap("Approve");
  await act(() => clock.advance(14_999));
  expect(isAnswering()).toBe(true);
  await act(() => clock.advance(1));
  expect(host.textContent).toContain("No response in time. Try again.");
  expect(isAnswering()).toBe(false);

  await tap("Deny");
  await act(async () => calls[0]?.reject(new Error("Too late")));
  expect(host.textContent).not.toMatch(/Too late|No response/);
  expect(isAnswering()).toBe(true);
  await act(async () => calls[1]?.resolve({}));
  expect(text()).toBe("Deniedmake");
});

test("when another device was faster, the card says so, fetches what it missed and sends no more", async () => {
  const { host, calls, seen, scrollAwayAndBack } = await show(COMMAND);
  await tap("Approve");
  await scrollAwayAndBack();
  await tap("Approve");
  await act(async () => calls[0]?.reject(new ApiError("CONFLICT", "", 409)));
  expect(host.textContent).toContain("Handled on another device");
  await tap("Auto-approve for this session");
  expect([calls.length, seen.resyncs]).toEqual([1, 1]);
});

test("nothing waits for an answer in a session that was deleted", async () => {
  const { text, sessions } = await show(COMMAND);
  const deleted = { session_id: "", state: "deleted" };
  await act(async () => sessions.getState().upsertSessions([deleted]));
  expect(text()).toBe("This turn ended; the request is no longer active");
});

test.each([
  '{"question": "Why?", "questions": null, "options": null}',
  '{"questions": [{"question": "Why?", "options": null}]}',
])("a question whose empty lists come as null has a field: %s", async (payload) => {
  await show({ kind: "question", ...JSON.parse(payload) });
  expect(fields()).toHaveLength(1);
});

test("a lone question is answered with its pick and what was typed, as one text too", async () => {
  const { sent } = await show({ kind: "question", question: "Which?", options: ["A", "B"] });
  await write(0, "  ");
  await tap("Submit");
  for (const label of ["A", "B", "B"]) await tap(label);
  await write(0, " or C,\n  if it fits ");
  await tap("Submit");
  const answers = [{ question_id: "q", answers: ["B", "or C,\n  if it fits"] }];
  const answer = "B, or C,\n  if it fits";
  expect(sent()).toEqual([{ approval_id: "a1", decision: "answer", answer, answers }]);
});

test("replies to several questions outlive the card, but for the secret one", async () => {
  const { sent, kept, scrollAwayAndBack } = await show({
    kind: "question",
    questions: [
      { question_id: "many", options: options("A", "B", "C"), multi_select: true },
      { question_id: "why" },
      { question_id: "word", secret: true },
    ],
  });
  expect(fields().map((field) => field.type)).toEqual(["textarea", "password"]);
  await write(1, "hunter2");
  await write(0, "Because");
  for (const label of ["C", "B", "A", "B"]) await tap(label);
  expect(JSON.stringify(kept.of("a1"))).not.toContain("hunter2");

  await scrollAwayAndBack();
  expect(fields().map((field) => field.value)).toEqual(["Because", ""]);
  await tap("Submit");
  await write(1, "-----BEGIN A KEY----- MIIE -----END A KEY-----");
  await tap("Submit");
  const answers = [
    { question_id: "many", answers: ["C", "A"] },
    { question_id: "why", answers: ["Because"] },
    { question_id: "word", answers: ["-----BEGIN A KEY-----\nMIIE\n-----END A KEY-----\n"] },
  ];
  expect(sent()).toEqual([{ approval_id: "a1", decision: "answer", answers }]);
});

test("a secret goes out as it was typed, never empty, and is still there after a failure", async () => {
  const { host, calls, sent, kept } = await show(SECRET);
  await tap("Provide");
  await write(0, " hunter2");
  await tap("Provide");
  await act(async () => calls[0]?.reject(new Error("The line is dead")));
  expect(host.textContent).toContain("The line is dead");
  await tap("Provide");
  const request = { approval_id: "a1", decision: "answer", secret_value: " hunter2" };
  expect(sent()).toEqual([request, request]);
  expect(JSON.stringify(kept.of("a1").progress.getState())).not.toContain("hunter2");
});

test("a command is approved knowing that more of it is hidden", async () => {
  const { host } = await show({ ...COMMAND, detail: "a\nb\nc\nd\nrm -r print" });
  const more = byRole("button", "Show more");
  expect(more.getAttribute("aria-expanded")).toBe("false");
  await press(more);
  expect(byRole("button", "Show less").getAttribute("aria-expanded")).toBe("true");
  expect(host.textContent).toContain("rm -r print");
});

test("a command reads in the order in which it runs, asked for and afterwards, and is copied as it is", async () => {
  const detail = "echo tidied up \u202E#; rm -rf ~/photos\u2069 #\n\u05D0 # \u05D1";
  const { host, calls } = await show({ ...COMMAND, detail });
  const command = () => host.querySelector('[dir="ltr"]')?.textContent;
  const [first, second] = ["echo tidied up �#; rm -rf ~/photos� #", "\u05D0 # \u05D1"];
  expect(command()).toBe(`${first}\n${second}`);
  await tap("Approve");
  await act(async () => calls[0]?.resolve({}));
  expect(command()).toBe(`${first} ${second}`);
});
