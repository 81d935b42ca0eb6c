import { isRefusal } from "./repeatedWrite";

type Setting<Stored> = {
  save(): Promise<Stored>;
  /** What is stored now, if it is still there. */
  read(): Promise<Stored | undefined>;
  isSaved(stored: Stored): boolean;
};

/**
 * For whatever a switch saves. It fails only if the setting isn't as wanted: its reply alone may have been
 * lost, and somebody who is told to try again would switch it back.
 */
export async function saveSetting<Stored>({
  save,
  read,
  isSaved,
}: Setting<Stored>): Promise<Stored> {
  try {
    return await save();
  } catch (failure) {
    const stored = isRefusal(failure) ? undefined : await read().catch(() => undefined);
    if (stored === undefined || !isSaved(stored)) throw failure;
    return stored;
  }
}
