import { ownValue } from "@/core/ownValue";
import { type IconName, isIconName } from "@/design/icons/iconSets";
import { withoutEnd } from "@/timeline/text/cutText";
import { KEY_PROVIDERS, type KeyProvider, PROVIDER_MARK_ALIASES } from "./keyProviderTable";

export function keyProviderById(id: string | undefined): KeyProvider | undefined {
  return KEY_PROVIDERS.find((provider) => provider.id === id);
}

/** The provider whose address this is to the letter, but for slashes at its end. */
export function providerOfBase(address: string): KeyProvider | undefined {
  const base = withoutEnd(address.trim(), "/");
  return KEY_PROVIDERS.find((provider) => provider.base === base);
}

export function keyProviderMark(id: string | undefined): IconName | undefined {
  if (!id) return undefined;
  const mark = `pv-${ownValue(PROVIDER_MARK_ALIASES, id) ?? id}`;
  return isIconName(mark) ? mark : undefined;
}

/** By name, by what else they are known as, and by address. */
export function searchProviders(query: string): readonly KeyProvider[] {
  const wanted = query.trim().toLowerCase();
  return KEY_PROVIDERS.filter(({ name, kw = "", base }) =>
    `${name} ${kw} ${hostOf(base)}`.toLowerCase().includes(wanted),
  );
}

/** An address as people read it: without its scheme, but with its path. */
export const hostOf = (address: string) => withoutEnd(address.replace(/^https?:\/\//, ""), "/");

/** Whether the address may be asked for its models: over HTTPS, and with nothing left to fill in. */
export const fetchableBase = (address: string) => /^https:\/\/[^\s{}]+$/.test(address.trim());
