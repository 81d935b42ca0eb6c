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

/**
 * Removes what another installation has left in an iPhone's secure store, which outlives the app: who
 * installs it again isn't signed in at once. Entries from before installations were noted stay. They
 * are written anew, since an entry keeps for good what its first writing said about backups.
 */
export async function keepToInstallation(
  store: Pick<SecureKeyValue, "get" | "set" | "delete">,
  installedAt: string,
): Promise<void> {
  const noted = await store.get(INSTALLED_KEY);
  if (noted === installedAt) return;
  const kept = noted === null ? await Promise.all(KEYS.map((key) => store.get(key))) : [];
  for (const [position, key] of KEYS.entries()) {
    await store.delete(key);
    const text = kept[position];
    if (typeof text === "string") await store.set(key, text);
  }
  await store.set(INSTALLED_KEY, installedAt);
}
