/*
 * Runs the login form against a fake Clerk kit, scripted auth and fake timers. `open` builds just
 * the services that the form needs, renders it, and hands back ways to find controls by their
 * text, to find fields by their label, and to play the network's return. The tests then go through
 * signing up from a link, the wait before a code is sent again, and recovery from a start without
 * network.
 */
import { press, render, type as typeInto } from "@testing/render";
import { scriptedAuth } from "@testing/scriptedAuth";
import { act, type ReactNode, useState } from "react";
import { SafeAreaInsetsContext } from "react-native-safe-area-context";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { NetworkError } from "@/core/api/errors";
import type { Services } from "@/services/services";
import { createSignedInScope } from "@/services/signedInScope";
import { ClerkContext } from "@/services/signin/clerk/ClerkContext";
import { createFakeClerkKit } from "@/services/signin/clerk/fakeClerkKit";
import { ServicesProvider } from "@/services/useServices";
import type { WaitingLoad } from "@/services/waitingLoads";
import { ClerkLogin } from "./ClerkLogin";

// The resend countdown reads `Date.now()` and ticks by interval, so both must be under the test's
// control, and the real ones must be back for the next test.
beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

/** A kit on a phone: `connected` false keeps it from loading. */
function Kit({ connected, children }: { connected: () => boolean; children: ReactNode }) {
  // React calls `connected` once, as the initialiser. From then on only a successful `load`
  // changes the state, so a network that returns doesn't mend the kit unless something loads it
  // again.
  const [loaded, setLoaded] = useState(connected);
  const [fake] = useState(() => createFakeClerkKit(async () => {}));
  const load = async () => {
    if (!connected()) throw new NetworkError();
    setLoaded(true);
  };
  const atHand = { kit: { ...fake, load }, loaded, failed: !loaded, apple: false };
  return <ClerkContext value={atHand}>{children}</ClerkContext>;
}

async function open(params?: { email?: string; mode?: string }, connected = () => true) {
  const opened: string[] = [];
  const auth = scriptedAuth(null);
  // `services` is declared further down. The arrow function puts off reading it; passing the value
  // itself would throw here.
  const scope = createSignedInScope<Services>(() => services, auth);
  const waiting = new Set<WaitingLoad>();
  // Stands in for the real registry of loads: one that ended with an error waits to be run again,
  // one that succeeded or was forgotten leaves the set.
  const waitingLoads = {
    ended: (load: WaitingLoad, error?: unknown) =>
      error === undefined ? waiting.delete(load) : waiting.add(load),
    forget: (load: WaitingLoad) => waiting.delete(load),
  };
  const services = {
    platform: { auth, openExternal: (address: string) => opened.push(address) },
    scope,
    waitingLoads,
  } as unknown as Services;
  const { host } = await render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <ServicesProvider value={services}>
        <Kit connected={connected}>
          <ClerkLogin params={params} />
        </Kit>
      </ServicesProvider>
    </SafeAreaInsetsContext>,
  );
  const control = (text: string) => {
    // The match is on the whole text, so "Resend 1s" isn't taken for "Resend code". A miss throws,
    // and so a bare `control(...)` in a test is an assertion too.
    const found = [...host.querySelectorAll("[role=button], [role=link]")].find(
      (element) => element.textContent === text,
    );
    if (!found) throw new Error(`No control "${text}" in: ${host.textContent}`);
    return found;
  };
  const field = (label: string) => {
    const found = host.querySelector<HTMLInputElement>(`input[aria-label="${label}"]`);
    if (!found) throw new Error(`No field "${label}"`);
    return found;
  };
  const wake = () =>
    act(async () => {
      for (const load of waiting) load.again();
    });
  return { host, control, field, opened, wake };
}

test("a link can open it for signing up, with the address filled in", async () => {
  const { host, control, field, opened } = await open({ mode: "signup", email: "new@example.com" });
  expect(host.textContent).toContain("New accounts are created when you verify your email.");
  expect(field("Email").value).toBe("new@example.com");
  await press(control("Privacy Policy"));
  expect(opened).toEqual([expect.stringMatching(/\/legal\/privacy$/)]);
  await press(control("Send code"));
  control("Verify and sign up");
});

test("a code can be sent again after a minute, and another address keeps what was typed", async () => {
  const { control, field } = await open();
  await typeInto(field("Email"), "mara@example.com");
  await press(control("Send code"));
  await typeInto(field("Verification code"), "12a3");
  expect(field("Verification code").value).toBe("123");
  expect(control("Resend 60s").getAttribute("aria-disabled")).toBe("true");
  // The last tick so far was at 59,750 ms, with 250 ms left, which still shows as a full second.
  // The next 250 ms take in the tick at 60,000, which frees the link.
  await act(async () => vi.advanceTimersByTime(59_900));
  control("Resend 1s");
  await act(async () => vi.advanceTimersByTime(250));
  await press(control("Resend code"));
  control("Resend 60s");
  expect(field("Verification code").value).toBe("");
  await press(control("Change"));
  expect(field("Email").value).toBe("mara@example.com");
});

test.each(["Retry", "the network's return"])(
  "a start without network is mended by %s",
  async (mended) => {
    let connected = false;
    const { host, control, field, wake } = await open(undefined, () => connected);
    const enabled = () => control("Continue with Google").getAttribute("aria-disabled") !== "true";
    // This retry still has no network. It must fail and leave the alert as it was, with the
    // providers disabled.
    await press(control("Retry"));
    expect(host.textContent).toContain("Network connection failed.");
    expect(enabled()).toBe(false);

    connected = true;
    // `wake` presses nothing: it runs again the loads that failed and were put in `waiting`.
    await (mended === "Retry" ? press(control("Retry")) : wake());
    expect(host.textContent).not.toContain("Network connection failed.");
    expect(enabled()).toBe(true);
    expect(field("Email").readOnly).toBe(false);
  },
);
