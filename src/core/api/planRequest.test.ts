import { expect, test } from "vitest";
import { planRequest, type RequestParams } from "./planRequest";

const MESSAGES = "/v1/sessions/s1/messages";

test.each<[string, RequestParams, string]>([
  [
    "messaging.FetchMessages",
    { session_id: "s1", since_seq: 0, include_superseded: false, limit: 500 },
    `${MESSAGES}?since_seq=0&include_superseded=false&limit=500`,
  ],
  ["messaging.FetchMessages", { session_id: "s1", tag: "", a: null, b: [1], c: {} }, MESSAGES],
  ["messaging.FetchMessages", { session_id: "a/b c…" }, "/v1/sessions/a%2Fb%20c%E2%80%A6/messages"],
  ["messaging.FetchMessages", { session_id: "..." }, "/v1/sessions/.../messages"],
  // The service calls the cursor of a page by one of two names.
  [
    "project.ListProjects",
    { page: { cursor: "n&1", limit: 200 } },
    "/v1/projects?page=n%261&limit=200",
  ],
  ["project.ListProjects", { page: { cursor: "" } }, "/v1/projects"],
  [
    "connector.ListGithubRepos",
    { connector_ref: "gh", page: { cursor: 7, limit: 20 }, q: "x", limit: 5 },
    "/v1/connectors/gh/github-repos?cursor=7&q=x&limit=5",
  ],
])("%s reads with %j", (operation, params, url) => {
  expect(planRequest(operation, params)).toEqual({ method: "GET", url });
});

test("a write says everything in its body, what stands in the path too", () => {
  const params = { text: "hi", session_id: "s1", clientMsgId: undefined, attachments: [] };
  expect(planRequest("session.SendMessage", params)).toEqual({
    method: "POST",
    url: MESSAGES,
    body: '{"text":"hi","session_id":"s1","attachments":[]}',
  });
  expect(planRequest("account.SetAutoSourceFallback").body).toBe("{}");
});

test("a deletion has no body", () => {
  expect(planRequest("account.RemoveByok", { byok_id: "b", force: true })).toEqual({
    method: "DELETE",
    url: "/v1/me/model-config/byoks/b?force=true",
  });
});

test.each<[string, RequestParams, string]>([
  ["constructor", {}, "未知操作 constructor"],
  ["messaging.FetchMessages", {}, "messaging.FetchMessages 缺少路径参数 session_id"],
  [
    "messaging.FetchMessages",
    { session_id: "" },
    "messaging.FetchMessages 缺少路径参数 session_id",
  ],
  [
    "messaging.FetchMessages",
    { session_id: ".." },
    "messaging.FetchMessages 路径参数 session_id 不合法",
  ],
])("%s with %j can't be sent", (operation, params, message) => {
  expect(() => planRequest(operation, params)).toThrow(message);
});
