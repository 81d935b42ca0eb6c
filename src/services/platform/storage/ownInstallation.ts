import { AUTH_ENVS, type EnvName } from "@/config/sites";
import { CLERK_KEY, DEV_TOKEN_KEY, refreshKeyOf, userKeyOf } from "../../signin/storedKeys";
import { DEVICE_ID_KEY } from "../device/deviceId";
import type { SecureKeyValue } from "./secureKeyValue";

const INSTALLED_KEY = "wb.installed";
const ENVS = Object.keys(AUTH_ENVS) as EnvName[];
/** Every entry that there may be: an iPhone doesn't list them. */
const KEYS = [
  DEVICE_ID_KEY,
  DEV_TOKEN_KEY,
  CLERK_KEY,
  ...ENVS.flatMap((env) => [refreshKeyOf(env), userKeyOf(env)]),
];

type Store = Pick<SecureKeyValue, "get" | "set" | "delete">;

/**
 * Removes what another installation has left in an iPhone's secure store, which outlives the app: who
 * installs it again isn't signed in at once. Entries from before installations were noted stay, but
 * are written anew.
 */
export async function keepToInstallation(store: Store, installedAt: string): Promise<void> {
  const noted = await store.get(INSTALLED_KEY);
  if (noted === installedAt) return;
  for (const key of KEYS) {
    if (noted === null) await writeAnew(store, key);
    else await store.delete(key);
  }
  await store.set(INSTALLED_KEY, installedAt);
}

/**
 * Deletes the entry and writes it again, since it keeps for good what its first writing said about
 * backups. If the app ends in between, the copy is still there, and the user stays signed in.
 */
async function writeAnew(store: Store, key: string): Promise<void> {
  const copy = `${key}.copy`;
  const text = (await store.get(key)) ?? (await store.get(copy));
  if (text === null) return;
  await store.set(copy, text);
  await store.delete(key);
  await store.set(key, text);
  await store.delete(copy);
}
