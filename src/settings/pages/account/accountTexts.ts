import type { User } from "@/core/contract/account";
import { textKey } from "@/i18n/textKey";
import { type PlusView, setupText } from "../../plan/plusView";

/** In characters, without the spaces around it. */
const DISPLAY_NAME_MAX = 64;

/** What is wrong with a name, for `t`. */
export function nameError(name: string): string | undefined {
  // Spread, so that a character counts once, however it is stored.
  const { length } = [...name.trim()];
  if (length === 0) return textKey("Name can’t be empty");
  return length > DISPLAY_NAME_MAX ? textKey("Name is too long") : undefined;
}

/** The outside account that somebody signs in with. */
export function providerLogin(user: User | undefined): "google" | "github" | undefined {
  return (["google", "github"] as const).find((each) => user?.login_methods?.includes(each));
}

/** For `t`; empty while the plan loads. */
export function plusRowValue(state: PlusView["state"] | undefined): string {
  if (state === undefined) return "";
  if (state === "none") return textKey("No plan yet");
  return setupText(state) ?? textKey("Subscribed");
}
