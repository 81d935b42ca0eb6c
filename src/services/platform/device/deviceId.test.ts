/*
 * Runs `loadDeviceId` against an entry held in memory, checking the id returned, the text left
 * behind and whether a write took place.
 */
import { expect, test } from "vitest";
import { loadDeviceId } from "./deviceId";

const ID = "0b2f6c1e-9a47-4d35-8e21-6f0c9d7a3b54";
const FRESH = "7d1e4a90-55c2-4b68-a3f7-1c8e2d9b6f03";

// The third id has a 1 where version 4 is required, so it is replaced. The new id comes in upper
// case to show that it is lowered too.
test.each([
  ["nothing stored", null, FRESH, true],
  ["an early version's form", `mob_${ID.toUpperCase()}`, ID, true],
  ["another kind of id", "0b2f6c1e-9a47-1d35-8e21-6f0c9d7a3b54", FRESH, true],
  ["a good id", ID, ID, false],
])("%s", async (_, stored, id, written) => {
  let entry: string | null = stored;
  let writes = 0;
  const loaded = await loadDeviceId(
    {
      read: async () => entry,
      write: async (text) => {
        entry = text;
        writes += 1;
      },
    },
    () => FRESH.toUpperCase(),
  );
  expect([loaded, entry, writes > 0]).toEqual([id, id, written]);
});

// The rejected write is swallowed, and the new id is returned all the same.
test("a store that takes no writes doesn't end the start", async () => {
  const full = { read: async () => null, write: () => Promise.reject(new Error("refused")) };
  expect(await loadDeviceId(full, () => FRESH)).toBe(FRESH);
});
