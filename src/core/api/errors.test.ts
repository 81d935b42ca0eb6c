import { describe, expect, test } from "vitest";
import { failureOf } from "../outbox/sendFailure";
import {
  ApiError,
  errorText,
  HttpAbortError,
  hostApiError,
  isCode,
  modelChoiceUnavailable,
  NetworkError,
  toApiError,
  wsErrorToApiError,
} from "./errors";

describe("a failed reply", () => {
  test.each([
    [400, "INVALID_ARGUMENT", "Request failed (400). Try again shortly"],
    [401, "UNAUTHENTICATED", "Your session expired. Please sign in again"],
    [402, "ENTITLEMENT_REQUIRED", "Request failed (402). Try again shortly"],
    [409, "CONFLICT", "Request failed (409). Try again shortly"],
    [418, "INTERNAL", "Request failed (418). Try again shortly"],
    [429, "RATE_LIMITED", "Too many requests. Please try again later"],
    [501, "NOT_IMPLEMENTED", "The service is temporarily unavailable. Try again shortly."],
    [504, "UPSTREAM_UNAVAILABLE", "The service is temporarily unavailable. Try again shortly."],
  ])("without a body: %i is %s", (status, code, text) => {
    const error = toApiError(status, {});
    expect(error.code).toBe(code);
    expect(errorText(error, "en")).toBe(text);
  });

  test("of an unknown code loses its message too, also when objects inherit that name", () => {
    for (const code of ["TEAPOT", "constructor"]) {
      const error = toApiError(404, { code, message: "short and stout" });
      expect(error).toMatchObject({ code: "NOT_FOUND", message: "内容不存在或已被删除" });
      expect(error.body).toBeUndefined();
    }
  });

  test.each([
    // What the service says is more exact, but always Chinese.
    [
      { code: "NOT_FOUND", message: "项目不存在" },
      "项目不存在",
      "This item doesn’t exist or was deleted",
    ],
    [{ code: "NOT_FOUND" }, "要找的内容不存在或已被删除", "This item doesn’t exist or was deleted"],
    [
      { code: "CONFLICT", message: "x", details: { reason: "machine_revoked" } },
      "这台设备已被移除",
      "This device was removed",
    ],
    [
      { code: "CONFLICT", message: "冲突", details: { reason: "constructor" } },
      "冲突",
      "This can’t be done right now. Refresh and try again",
    ],
    [{ code: "CONFLICT", message: "冲突", details: null }, "冲突", /^This can’t be done/],
    [
      { code: "INVALID_ARGUMENT", message: "x", details: { reason: "images_not_supported" } },
      "当前 Agent 不支持图片",
      "This agent doesn’t support images",
    ],
  ])("with the body %j has a text in each language", (body, zh, en) => {
    const error = toApiError(400, body);
    expect(errorText(error)).toBe(zh);
    expect(errorText(error, "en")).toEqual(expect.stringMatching(en));
  });
});

test("a realtime error keeps a code that the client doesn't know", () => {
  const error = wsErrorToApiError({ code: "constructor" });
  expect(error).toMatchObject({ code: "constructor", status: 0, message: "发生错误" });
  expect(errorText(error, "en")).toBe("Something went wrong");

  const known = wsErrorToApiError({ code: "STALE_EPOCH", message: "会话已更新" });
  expect(known).toMatchObject({ status: 409, message: "会话已更新", msg: undefined });
});

test("whatever was thrown has a text", () => {
  expect(errorText(new HttpAbortError(), "en")).toBe("Request canceled");
  expect(errorText(new NetworkError(), "en")).toMatch(/^Network connection failed/);
  expect(errorText(new NetworkError("离线"), "en")).toBe("离线");
  expect(errorText(new Error("boom"))).toBe("boom");
  expect(errorText("plain")).toBe("plain");
  expect(errorText(undefined)).toBe("undefined");
  expect(errorText({ code: "FORBIDDEN" }, "en")).toBe("You don’t have permission to do this");
});

test.each([TypeError, RangeError, SyntaxError])("the engine's words stay unsaid: %o", (Fault) => {
  const error = new Fault("Cannot read properties of null");
  expect([errorText(error, "en"), errorText(error)]).toEqual(["Something went wrong", "发生错误"]);
  expect(failureOf(error).errorMsg?.en).toBe("Couldn’t send: Something went wrong");
});

test("a code is only looked for in errors of the service", () => {
  expect(isCode(new ApiError("CONFLICT", "", 409), "CONFLICT")).toBe(true);
  expect(isCode({ code: "CONFLICT" }, "CONFLICT")).toBe(false);
});

test("a model that the plan doesn't run is told in both languages, with its harness if that is named", () => {
  const details = { reason: "model_choice_unavailable", harness: "codex" };
  const error = hostApiError({ httpStatus: 400, body: { code: "INVALID_ARGUMENT", details } });
  expect(errorText(error, "en")).toMatch(/^This model can’t be used through Plus/);
  expect(modelChoiceUnavailable(error)).toEqual({ harness: "codex" });
  expect(
    modelChoiceUnavailable({ code: "INVALID_ARGUMENT", details: { ...details, harness: "" } }),
  ).toEqual({});
  expect(modelChoiceUnavailable({ code: "CONFLICT", details })).toBeNull();
  expect(hostApiError({})).toBeInstanceOf(NetworkError);
});
