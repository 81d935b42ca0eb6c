const TOKEN = /^[0-9a-f]{64,200}$/;

/** A device's address at Apple's push service, in the one form that the service takes; nothing for anything else. */
export function normalizeApnsToken(value: unknown): string | undefined {
  if (typeof value !== "string") return undefined;
  const token = value.replace(/[<>\s]/g, "").toLowerCase();
  return TOKEN.test(token) ? token : undefined;
}

/** The service pushes to iPhones only. */
export const canRegisterPush = (os: string): boolean => os === "ios";
