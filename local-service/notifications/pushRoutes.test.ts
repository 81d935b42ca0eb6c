/*
 * Follows one phone through both ways that a push can take, against a service reached over real
 * HTTP. While the window is in front, the push arrives on its event stream; once it is not, the
 * push waits in the tray, and pressing it either uses the open window or redirects to the app. The
 * steps share the phone's state, so their order matters.
 */
import { serveLocally } from "@testing/localService";
import { expect, onTestFinished, test } from "vitest";

test("over HTTP a push comes by the stream, or starts the app from the tray", async () => {
  const { service, url, close } = await serveLocally({ scenario: "busy" });
  onTestFinished(close);
  const phone = `${url}/local/push/t1`;
  service.pushes.register({
    userId: "usr_mara",
    appOrigin: "http://localhost:1",
    platform: "ios",
    client_device_id: "d1",
    apns_token: "t1",
    bundle_id: "b",
    environment: "sandbox",
    device_name: "<Mara’s phone>",
  });
  const closing = new AbortController();
  // The stream has to be open before any state is told: a phone ignores inFront for a window that
  // it doesn't know.
  const stream = await fetch(`${phone}/events?window=w1`, { signal: closing.signal });
  const reader = stream.body?.pipeThrough(new TextDecoderStream()).getReader();
  const tell = (state: object) =>
    fetch(`${phone}/state`, {
      method: "POST",
      headers: { "Content-Type": "application/json" },
      body: JSON.stringify(state),
    });
  await tell({ badge: 7, window: "w1", inFront: true });
  service.pushes.send("usr_mara", { wb: "not readable" });
  let read = "";
  // A chunk may end in the middle of an event, so the text is gathered until the payload has come.
  while (!read.includes("not readable")) read += (await reader?.read())?.value;
  expect(read).toContain("event: push\n");

  await tell({ window: "w1", inFront: false });
  service.notifications.raise("usr_mara", { kind: "question", name: "<b>One</b>" });
  const page = await (await fetch(`${url}/local/push`)).text();
  expect(page).toContain("&lt;b&gt;One&lt;/b&gt;");
  expect(page).toContain("&lt;Mara’s phone&gt;");
  // The earlier push went to the window in front and never entered the tray, so the first entry is
  // the question.
  const [push] = service.pushes.phone("t1").tray;
  // Following the redirect would lead to an origin where no app listens; "manual" leaves status
  // and Location to be read.
  const press = () => fetch(`${phone}/pushes/${push?.id}`, { method: "POST", redirect: "manual" });
  expect((await press()).status).toBe(204);
  // From here each poll presses the same push again, which works because pushes are found by id
  // even after they have left the tray.
  closing.abort();
  // The service hears of the closed window a moment later.
  await expect
    .poll(async () => (await press()).headers.get("Location"), { timeout: 20_000 })
    .toBe(`http://localhost:1/#push=${push?.id}`);
  expect(await (await fetch(`${phone}/pushes/${push?.id}`)).json()).toMatchObject({
    title: "<b>One</b>",
    wb: { kind: "question" },
  });
});
