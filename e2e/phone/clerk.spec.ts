import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { expect, test } from "./journey";

const HOST = "clerk.corvane.example";
const KEY = `pk_live_${btoa(`${HOST}$`)}`;

/** What Clerk's kit asks for at its start: how the sign-in is set up, and who is signed in. */
const REPLIES: Record<string, object> = {
  "/v1/environment": { object: "environment", id: "env_corvane" },
  "/v1/client": { object: "client", id: "client_phone", sessions: [] },
};

test("a sign-in through Clerk that starts without network works once it is back", async ({
  phone,
  service: _service,
}) => {
  const clerk = createServer(({ url = "" }, reply) => {
    const { pathname } = new URL(url, `https://${HOST}`);
    reply.setHeader("Content-Type", "application/json");
    reply.end(JSON.stringify({ response: REPLIES[pathname] }));
  });
  await new Promise<void>((resolve) => clerk.listen(0, "127.0.0.1", resolve));
  const { device } = phone;
  const { port } = clerk.address() as AddressInfo;
  device.stubs.set(HOST, `http://127.0.0.1:${port}`);
  const service = device.settings.EXPO_PUBLIC_LOCAL_SERVICE ?? "";
  device.settings = {
    EXPO_PUBLIC_ENVIRONMENT: "test",
    EXPO_PUBLIC_TEST_API: service,
    EXPO_PUBLIC_TEST_GATEWAY: service,
    EXPO_PUBLIC_TEST_CLERK_KEY: KEY,
    EXPO_PUBLIC_LOGIN_METHOD: "clerk",
  };
  device.isOnline = false;
  phone.start();
  await phone.see(/^Network connection failed\./);
  await phone.see("Retry");
  device.isOnline = true;
  await phone.tap("Sign up");
  await phone.see("Sign up with Google");
  expect(phone.find(/^Network connection failed\./)).toBeUndefined();
  clerk.close();
});
