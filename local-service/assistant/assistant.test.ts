/*
 * Checks the assistant against a local service in its “busy” scenario: what the answers say, how
 * questions become a chat, and when none is answered. Each test starts a service of its own and
 * changes plan, quota or configuration on that one. The first test calls `scriptFor` directly, the
 * next two go through `service.assistant`, and the last one through the API client.
 */
import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import type { HttpRequest } from "@/core/ports";
import type { answering } from "./answer";
import { scriptFor } from "./topics";

/**
 * Joins just the `say` steps: the thinking is left out, and a `wb-action` block, being part of the
 * text, is kept.
 */
const said = (script: ReturnType<typeof answering>) =>
  script.flatMap((step) => (step.do === "say" ? step.text : [])).join("\n");

test("answers follow the account, in the language of the question", () => {
  const { service } = startLocalService({ scenario: "busy" });
  const [mara] = service.accounts.all.filter(({ user_id }) => user_id === "usr_mara");
  if (!mara) throw new Error("no account");
  // Builds the script anew at each call, so a change to the plan shows in the next answer.
  const ask = (question: string) => said(scriptFor(service, mara, question));
  const plan = service.plan.of("usr_mara");
  const renewal = plan.detail.plus?.current_period_end?.slice(0, 10);
  expect(ask("How is my Plus plan doing?")).toContain(`renews on **${renewal}**`);
  plan.bought.subscription = { payment_channel: "complimentary" };
  expect(ask("How is my Plus plan doing?")).toContain(`ends on **${renewal}**`);
  plan.setUp({ until: "installing" });
  expect(ask("How is my Plus plan doing?")).toContain("isn’t there yet");
  expect(ask("定时任务为什么暂停了？")).toContain("Copy the weather log**连续失败了 3 次");
  expect(ask("Move on when Plus quota runs out")).toContain('"byok_fallback_to_platform":true');
  service.configuration.of("usr_mara").change({ byok_fallback_to_platform: true });
  // The setting is on by now, so there is no change left to offer.
  expect(ask("Plus 额度用完后自动换用其他来源")).not.toContain("apply_config");
});

test("a chat begins with its first question, takes each question once, and ends with a reset", async () => {
  const { service, clock } = startLocalService({ scenario: "busy" });
  const assistant = service.assistant.of("usr_mara");
  expect(assistant.status()).toMatchObject({ available: true, session_id: undefined });
  const { session_id = "" } = assistant.ask("Where are my invoices?", "c1");
  // The same id `c1` again: the question must not enter the log a second time.
  assistant.ask("Where are my invoices?", "c1");
  expect(assistant.ask("And my projects?", "c2").session_id).toBe(session_id);
  await clock.advance(1000);
  const texts = service.sessions
    .get("usr_mara", session_id)
    .log.after(0)
    .flatMap(({ type, payload }) => (type === "message" ? [`${payload.text}`.slice(0, 12)] : []));
  // The second question was asked before the clock moved, yet stands after the first answer: it
  // waited its turn. Twelve characters are enough to tell the texts apart.
  expect(texts).toEqual(["Where are my", "Invoices are", "And my proje", "You worked o"]);
  expect(assistant.chats[0]).toMatchObject({ session_id, title: "Where are my invoices?" });
  // Four chats come with the scenario; both questions share the fifth.
  expect(assistant.chats).toHaveLength(5);
  expect(assistant.reset().session_id).toBeUndefined();
  expect(assistant.ask("Hello", "c3").session_id).not.toBe(session_id);
});

test("who can’t have an answer is told why, and nothing is written down", () => {
  const { service } = startLocalService({ scenario: "busy" });
  const ines = service.assistant.of("usr_ines");
  expect(ines.ask("怎么导入会话？", "c1")).toMatchObject({
    session_id: undefined,
    status: { reason: "no_subscription", static_guidance: [expect.stringContaining("套餐")] },
  });
  expect(ines.chats).toEqual([]);
  const { quota } = service.plan.of("usr_mara");
  // Spreads the old quota so that nothing but `state` differs.
  service.plan.of("usr_mara").quota = { ...quota, state: "limited" };
  expect(service.assistant.of("usr_mara").status().reason).toBe("quota_exhausted");
});

test("before a question, the guidance is in the language of the caller", async () => {
  const { runtime, auth } = startLocalService({ scenario: "busy", userId: "usr_ines" });
  // The request’s own headers are spread first, so the Chinese preference joins them. No question
  // has been asked yet that could show the language.
  const send = ({ headers, ...request }: HttpRequest) =>
    runtime.http.send({ ...request, headers: { ...headers, "Accept-Language": "zh-CN" } });
  const api = createApiClient({
    baseUrl: LOCAL_BASE_URL,
    runtime: { ...runtime, http: { send } },
    auth,
  });
  const { static_guidance } = await api.call("assistant.GetStatus", {});
  expect(static_guidance).toEqual([expect.stringContaining("套餐")]);
});
