import { expect, test } from "vitest";
import { HttpAbortError } from "@/core/api/errors";
import { createHttpSend } from "./httpSend";

const request = { method: "GET", url: "https://api.example/v1/me", headers: {} };

/** A network that answers when told to, and gives up when aborted. */
function setup() {
  let answer = (_: Response) => {};
  let sent = 0;
  const send = createHttpSend((_, init) => {
    sent += 1;
    return new Promise((resolve, reject) => {
      answer = resolve;
      init?.signal?.addEventListener("abort", () => reject(new DOMException("", "AbortError")));
    });
  });
  return { send, answer: (response: Response) => answer(response), sent: () => sent };
}

test("an abort ends the request before, during and after the reply's head", async () => {
  const early = setup();
  await expect(early.send({ ...request, signal: AbortSignal.abort() })).rejects.toThrow(
    HttpAbortError,
  );
  expect(early.sent()).toBe(0);

  const during = setup();
  const controller = new AbortController();
  const pending = during.send({ ...request, signal: controller.signal });
  controller.abort();
  await expect(pending).rejects.toThrow(HttpAbortError);

  const late = setup();
  const lateController = new AbortController();
  const reply = late.send({ ...request, signal: lateController.signal });
  late.answer(new Response("{}"));
  const body = (await reply).text();
  lateController.abort();
  await expect(body).rejects.toThrow(HttpAbortError);
});

test("other failures pass through as they are", async () => {
  const failure = new TypeError("offline");
  const send = createHttpSend(() => Promise.reject(failure));
  await expect(send({ ...request, signal: new AbortController().signal })).rejects.toBe(failure);
});
