import { press, render, type as typeInto } from "@testing/render";
import { act } from "react";
import { SafeAreaInsetsContext } from "react-native-safe-area-context";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { Services } from "@/services/services";
import { ClerkContext } from "@/services/signin/clerk/ClerkContext";
import { createFakeClerkKit } from "@/services/signin/clerk/fakeClerkKit";
import { ServicesProvider } from "@/services/useServices";
import { ClerkLogin } from "./ClerkLogin";

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

async function open(params?: { email?: string; mode?: string }) {
  const opened: string[] = [];
  const services = {
    platform: { auth: {}, openExternal: (address: string) => opened.push(address) },
  } as unknown as Services;
  const kit = createFakeClerkKit(async () => {});
  const { host } = await render(
    <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
      <ServicesProvider value={services}>
        <ClerkContext value={{ kit, loaded: true, apple: false }}>
          <ClerkLogin params={params} />
        </ClerkContext>
      </ServicesProvider>
    </SafeAreaInsetsContext>,
  );
  const control = (text: string) => {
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
  return { host, control, field, opened };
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
  await act(async () => vi.advanceTimersByTime(59_900));
  control("Resend 1s");
  await act(async () => vi.advanceTimersByTime(250));
  await press(control("Resend code"));
  control("Resend 60s");
  expect(field("Verification code").value).toBe("");
  await press(control("Change"));
  expect(field("Email").value).toBe("mara@example.com");
});
