import { BLANK, UNKNOWN } from "@/core/invisible";

/** Without what can hide where an address really leads. */
const compacted = (text: string) => text.replace(BLANK, "").replaceAll(UNKNOWN, "");

/** The base against which relative addresses are resolved for the check. */
const SOMEWHERE = "https://page.invalid/";

function isAllowed(address: string): boolean {
  if (/^[\\/]{2}/.test(address)) return false;
  try {
    return ["http:", "https:", "mailto:"].includes(new URL(address, SOMEWHERE).protocol);
  } catch {
    return false;
  }
}

function decoded(text: string): string {
  try {
    return compacted(decodeURIComponent(text));
  } catch {
    return text;
  }
}

/** The trimmed address; empty unless it leads to the web or to mail, also when percent-decoded. */
export function safeUrl(value: unknown): string {
  const text = String(value ?? "");
  const compact = compacted(text);
  if (compact === "" || !isAllowed(compact) || !isAllowed(decoded(compact))) return "";
  return text.replace(/\p{Cc}/gu, "").trim();
}

export const isAbsoluteUrl = (text: string) => /^(https?|mailto):/i.test(text.trim());

/** The address when it may be handed to the system: an absolute one of the web or of mail. */
export function externalUrl(value: unknown): string | undefined {
  const url = safeUrl(value);
  return isAbsoluteUrl(url) ? url : undefined;
}
