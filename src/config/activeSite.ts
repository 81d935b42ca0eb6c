import type { ActiveSite } from "./sites";

let current: ActiveSite | null = null;

/** Start-up sets it once, before anything is built on it; another site takes effect at the next start. */
export function setCurrentSite(site: ActiveSite): void {
  current = site;
}

export function currentSite(): ActiveSite | null {
  return current;
}
