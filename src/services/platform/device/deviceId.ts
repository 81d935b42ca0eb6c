export const DEVICE_ID_KEY = "wb.device.id";

/** A place for one text, such as an entry of the secure store. */
export type TextEntry = {
  read(): Promise<string | null | undefined>;
  write(text: string): Promise<void>;
};

export function isUuidV4(text: string): boolean {
  return /^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/i.test(text);
}

/** Early versions put "mob_" in front. */
export function normalizeDeviceId(text: string | null | undefined): string | undefined {
  const id = text?.replace(/^mob_/, "") ?? "";
  return isUuidV4(id) ? id.toLowerCase() : undefined;
}

/** The identity of this installation; the first start gives it one. If that can't be kept, it serves this run. */
export async function loadDeviceId(entry: TextEntry, newId: () => string): Promise<string> {
  const stored = await entry.read();
  const id = normalizeDeviceId(stored) ?? newId().toLowerCase();
  if (id !== stored) await entry.write(id).catch(() => {});
  return id;
}
