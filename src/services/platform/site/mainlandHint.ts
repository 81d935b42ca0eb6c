/** What the device knows about where it is, without asking anyone. */
export type LocalHints = {
  timeZone?: string;
  countryCode?: string;
  /** Language tags in the user's order. */
  languages: string[];
  /** Minutes east of UTC. */
  utcOffsetMinutes: number;
};

const MAINLAND_TIME_ZONES = new Set([
  "Asia/Shanghai",
  "Asia/Urumqi",
  "Asia/Chongqing",
  "Asia/Chungking",
  "Asia/Harbin",
  "Asia/Kashgar",
  "PRC",
]);

function regionOf(languageTag = ""): string | undefined {
  const [, ...subtags] = languageTag.split(/[-_]/);
  return subtags.find((subtag) => /^[a-z]{2}$/i.test(subtag));
}

/** Whether the device seems to be in mainland China. */
export function mainlandHint(hints: LocalHints): boolean {
  if (hints.timeZone && MAINLAND_TIME_ZONES.has(hints.timeZone)) return true;
  const region = hints.countryCode || regionOf(hints.languages[0]);
  return region?.toUpperCase() === "CN" && hints.utcOffsetMinutes === 480;
}
