import { LOCAL_BASE_URL } from "@testing/localService";
import { startApp } from "@testing/testApp";
import { expect, test, vi } from "vitest";
import { config } from "@/config/config";
import { verifyToken } from "./verifyToken";

test("tells a good token from a spent one, and leaves the sign-in alone", async () => {
  const { services, signIn } = await startApp();
  const { auth } = services.platform;
  await signIn("usr_mara");
  vi.spyOn(config, "apiBase", "get").mockReturnValue(LOCAL_BASE_URL);
  const token = await auth.getToken();
  if (!token) throw new Error("nobody is signed in");
  await verifyToken(services.runtime, token);
  const spent = { ...token, access_token: "spent" };
  await expect(verifyToken(services.runtime, spent)).rejects.toMatchObject({
    code: "UNAUTHENTICATED",
  });
  expect(auth.peek()).toBe(token);
});
