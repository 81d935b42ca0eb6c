/*
 * Checks the way of an attachment from its upload ticket to a message or a download, with real
 * HTTP requests for the bytes and direct calls for the operations. Every test starts a service of
 * its own through start, which also asks for one ticket, and the service is closed when the test
 * ends.
 */
import { serveLocally } from "@testing/localService";
import { expect, onTestFinished, test } from "vitest";
import type { Account } from "../accounts/accounts";
import type { Params } from "../params";
import type { ServiceError } from "../serviceError";
import { builtOperations } from "../subjects";

/**
 * Plain ASCII, so its length of 25 characters is also its size in bytes, which the upload has to
 * match.
 */
const page = "<script>alert(1)</script>";

async function start() {
  const { service, url, close } = await serveLocally({ scenario: "busy" });
  onTestFinished(close);
  const owner = service.accounts.all[0] as Account;
  const call = (id: string, params: Params) =>
    builtOperations.get(`session.${id}`)?.(
      service,
      owner,
      { session_id: "ses_tides", ...params },
      { origin: url, language: "en" },
    ) as Record<string, string>;
  const refusalOf = (reference: object) => {
    try {
      // Each try has a new message id, so none can pass for a repeat of an earlier one.
      call("SendMessage", { clientMsgId: service.random.id("msg"), attachments: [reference] });
      return undefined;
    } catch (error) {
      return (error as ServiceError).details?.reason;
    }
  };
  // No content_type is given, so the ticket starts with the general binary type until the PUT
  // brings its own header.
  const ticket = call("CreateAttachmentUpload", {
    kind: "attached_file",
    name: "a.html",
    size: page.length,
  });
  const put = async (body: string, to = ticket.upload_url ?? "") =>
    (await fetch(to, { method: "PUT", body, headers: { "Content-Type": "text/html" } })).status;
  return { service, call, refusalOf, put, ref: ticket.attachment_id };
}

test("a message takes only files of its sender that have arrived whole", async () => {
  const { service, refusalOf, put, ref } = await start();
  // Three bytes arrive where 25 were announced. The file stays without bytes, which is why the
  // next line still finds it not uploaded.
  expect(await put("cut")).toBe(400);
  expect(refusalOf({ ref })).toBe("attachment_not_uploaded");
  expect(await put(page)).toBe(200);
  expect(refusalOf({ ref, size: 1 })).toBe("attachment_size_mismatch");
  // This file is whole, so its owner is the only ground for refusing it.
  const foreign = { name: "a.txt", content_type: "text/plain", content: "secret" };
  expect(refusalOf(service.attachments.put("usr_other", foreign))).toBe("attachment_not_uploaded");
  expect(refusalOf({ ref, size: page.length })).toBeUndefined();
});

test("a file comes back as a download, from an address that can't overwrite it", async () => {
  const { call, put, ref } = await start();
  await put(page);
  const { url = "" } = call("GetAttachmentURL", { attachment_id: ref });
  // The download address carries the read key, and a PUT asks for the write key. The reply further
  // down shows that the content is unchanged.
  expect(await put(page.toUpperCase(), url)).toBe(404);
  const reply = await fetch(url);
  expect(await reply.text()).toBe(page);
  expect(reply.headers.get("Content-Disposition")).toMatch(/^attachment/);
});
