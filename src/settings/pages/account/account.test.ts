/*
 * Tests the rules for names and sign-in methods, then the deletion of an account at two levels.
 * The loop that watches a deletion runs on scripted replies with a sleep that only records its
 * waits; the service around it runs in a whole app with a clock that the test moves.
 */
import { createDevice, startApp } from "@testing/testApp";
import { expect, test } from "vitest";
import { accountDeletion } from "./accountDeletion";
import { nameError, providerLogin } from "./accountTexts";
import { type DeletionOutcome, runAccountDeletion } from "./runAccountDeletion";

// Length is counted in code points after trimming. The emoji here is three of them joined
// together, so 21 make 63 and pass the limit of 64, though they take 105 units as a plain string
// length.
test.each([
  ["  ", "Name can’t be empty"],
  ["👩‍🌾".repeat(21), undefined],
  [` ${"a".repeat(64)} `, undefined],
  ["a".repeat(65), "Name is too long"],
])("the name %j: %s", (name, error) => {
  expect(nameError(name)).toBe(error);
});

test("of several ways to sign in, the page names the one that holds the password", () => {
  const withMethods = (...login_methods: string[]) =>
    providerLogin({ user_id: "u", login_methods });
  // The order in the user's list doesn't matter, since Google is looked for first.
  expect(withMethods("github", "google")).toBe("google");
  expect(withMethods("email")).toBeUndefined();
  expect(providerLogin({ user_id: "u" })).toBeUndefined();
});

const REFUSED = new Error("401");

// Each reply answers one status check, and an error stands for a check that failed. Being offline
// is passed over, while the refused credentials mean that the account is gone. The last case uses
// up its three checks without a final answer.
test.each<[(string | Error)[], DeletionOutcome]>([
  [["accepted", "running", "succeeded"], "done"],
  [["running", "cancelled"], "failed"],
  [[new Error("offline"), "failed"], "failed"],
  [["running", REFUSED], "done"],
  [["running", "running", "running"], "pending"],
])("a deletion that reads %j is %s", async (replies, outcome) => {
  const waits: number[] = [];
  const left = [...replies];
  const steps = {
    start: async () => ({ operation_id: "op" }),
    status: async () => {
      const reply = left.shift();
      if (reply instanceof Error) throw reply;
      return reply;
    },
    sleep: async (ms: number) => void waits.push(ms),
    signedOut: (error: unknown) => error === REFUSED,
  };
  expect(await runAccountDeletion(steps, { maxPolls: 3 })).toBe(outcome);
  // One wait of the default 1500 ms comes before each check, the first included, and none follows
  // a final answer.
  expect(waits).toEqual(replies.map(() => 1500));
});

test("who signs in while somebody else’s account is being deleted stays signed in", async () => {
  const app = await startApp(createDevice({ scenario: "busy" }));
  const { auth } = app.services.platform;
  await app.signIn("usr_mara");
  void app.services.scope.get(accountDeletion).run({ withApple: false });
  await app.clock.advance(2000);
  await app.signIn("usr_jonas");
  // Counted after the second sign-in. The 90 seconds that follow outlast the 40 checks of 1500 ms,
  // so an equal count shows that the first user's watch has stopped asking.
  const asked = app.calls().length;
  await app.clock.advance(90_000);
  expect(app.service.accounts.find("usr_mara")).toBeUndefined();
  expect([auth.userId(), app.calls().length]).toEqual(["usr_jonas", asked]);
});

test("the end of an account signs its user out, also without a final answer", async () => {
  const app = await startApp(createDevice({ scenario: "busy" }));
  await app.signIn("usr_mara");
  app.service.deletions.outcome = "running";
  void app.services.scope.get(accountDeletion).run({ withApple: false });
  // The checks take 40 × 1500 = 60,000 ms. At 59,000 the user is still signed in; at 61,000 the
  // watch has given up as "pending", which signs out just as success does.
  await app.clock.advance(59_000);
  expect(app.services.platform.auth.signedIn()).toBe(true);
  await app.clock.advance(2000);
  expect(app.services.platform.auth.signedIn()).toBe(false);
});
