import { ClerkService } from "./clerkService";
import { test as base, expect } from "./journey";

/** A phone whose app signs in through Clerk. */
const test = base.extend<{ clerk: ClerkService }>({
  // biome-ignore lint/correctness/noEmptyPattern: Playwright reads a fixture's needs from this pattern.
  clerk: async ({}, use) => {
    const clerk = await ClerkService.start();
    await use(clerk);
    clerk.close();
  },
  phone: async ({ phone, clerk }, use) => {
    const { device } = phone;
    device.stubs.set(ClerkService.host, clerk.url);
    const service = device.settings.EXPO_PUBLIC_LOCAL_SERVICE ?? "";
    device.settings = {
      EXPO_PUBLIC_ENVIRONMENT: "test",
      EXPO_PUBLIC_TEST_API: service,
      EXPO_PUBLIC_TEST_GATEWAY: service,
      EXPO_PUBLIC_TEST_CLERK_KEY: `pk_live_${btoa(`${ClerkService.host}$`)}`,
      EXPO_PUBLIC_LOGIN_METHOD: "clerk",
    };
    await use(phone);
  },
});

test("a sign-in through Clerk that starts without network works once it is back", async ({
  phone,
}) => {
  const { device } = phone;
  device.isOnline = false;
  phone.start();
  await phone.see(/^Network connection failed\./);
  await phone.see("Retry");
  device.isOnline = true;
  await phone.tap("Sign up");
  await phone.see("Sign up with Google");
  expect(phone.find(/^Network connection failed\./)).toBeUndefined();
});

test("whoever signs out without network can sign in again once it is back, also to another account", async ({
  phone,
  clerk,
}) => {
  const { device } = phone;
  phone.start();
  await phone.tap("Continue with Google");
  await phone.see("Menu");
  phone.open("settings");
  await phone.see("Sign out");
  device.isOnline = false;
  await phone.tap("Sign out");
  await phone.tap("Continue with Google");
  await phone.see(/^Network connection failed\./);
  device.isOnline = true;
  await phone.tap("Continue with Google");
  await phone.see("Menu");
  expect(clerk.askedForAccount).toBe(true);
});

test("whoever signs in again at once waits until Clerk has heard of the sign-out", async ({
  phone,
  clerk,
}) => {
  phone.start();
  await phone.tap("Continue with Google");
  await phone.see("Menu");
  phone.open("settings");
  clerk.holds = /_method=DELETE/;
  await phone.tap("Sign out");
  const release = await phone.until(() => clerk.release, "the sign-out at Clerk");
  await phone.tap("Continue with Google");
  await phone.see("Signing in…");
  release();
  await phone.see("Menu");
  // A second one could arrive late, and end the new session.
  expect(clerk.timesAsked("_method=DELETE")).toBe(1);
});

for (const way of ["Google", "a code"]) {
  test(`a line that breaks once ${way} was accepted: the next try signs in`, async ({
    phone,
    clerk,
  }) => {
    const signIn = async () => {
      if (way === "Google") await phone.tap("Continue with Google");
      else await phone.paste("Verification code");
    };
    phone.device.clipboard = "Your code: 123 456";
    phone.start();
    await phone.atRest();
    if (way === "a code") {
      await phone.write("Email", "mara@example.com");
      await phone.tap("Send code");
      await phone.see("Verification code");
    }
    clerk.losesReplyTo = /sign_ins\/sia_/;
    await signIn();
    await phone.see(/^Network connection failed\./);
    clerk.losesReplyTo = undefined;
    await signIn();
    await phone.see("Menu");
  });
}

test("a new user of Google’s gets an account where the site demands consent to its terms", async ({
  phone,
  clerk,
}) => {
  clerk.isNewUser = true;
  clerk.demandsConsent = true;
  phone.start();
  await phone.tap("Continue with Google");
  await phone.see("Menu");
});

for (const meanwhile of ["somebody looks at the app", "Android ends the app’s window"]) {
  test(`${meanwhile} during a sign-in with Google, which is finished all the same`, async ({
    phone,
    system,
  }) => {
    const endsWindow = meanwhile.startsWith("Android");
    test.skip(endsWindow && system !== "android", "An iPhone’s window lasts as long as its app.");
    const { device } = phone;
    phone.start();
    device.lingers = true;
    await phone.tap("Continue with Google");
    const finish = await phone.until(() => device.finishInBrowser, "Google's page");
    if (endsWindow) phone.endWindow();
    else {
      phone.comeBack();
      await phone.atRest();
      phone.leave();
    }
    finish();
    await phone.see("Menu");
    expect(device.secrets.has("__clerk_client_jwt")).toBe(true);
    expect([...device.movingSecrets], "what a backup takes along").toEqual([]);
  });
}

test("whoever begins anew in another window of the app is signed in by that attempt alone", async ({
  phone,
  clerk,
  system,
}) => {
  test.skip(system !== "android", "An iPhone’s window lasts as long as its app.");
  const { device } = phone;
  const begin = async () => {
    device.finishInBrowser = undefined;
    await phone.tap("Continue with Google");
    return phone.until(() => device.finishInBrowser, "Google's page");
  };
  phone.start();
  device.lingers = true;
  await begin();
  phone.endWindow();
  phone.openWindow();
  await phone.atRest();
  const finish = await begin();
  finish();
  await phone.see("Menu");
  await phone.atRest();
  expect(clerk.timesAsked("rotating_token_nonce")).toBe(1);
});
