import { common } from "./zh/common";
import { settings } from "./zh/settings";
import { shared } from "./zh/shared";
import { shell } from "./zh/shell";
import { signIn } from "./zh/signIn";
import { normalizeZh } from "./zhTerms";

/** One for each area of the app. Where two hold the same text, the later one counts. */
const AREAS = [shared, common, shell, signIn, settings];

/** Chinese texts by the English ones that the code uses. */
export const dictionary: ReadonlyMap<string, string> = new Map(
  AREAS.flatMap((area) => Object.entries(area)).map(([en, zh]) => [en, normalizeZh(zh)]),
);
