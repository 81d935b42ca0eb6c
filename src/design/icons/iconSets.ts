import { brandIcons } from "./brandIcons";
import { productIcons } from "./productIcons";
import { providerIcons } from "./providerIcons";
import { remixIcons } from "./remixIcons";

/** The sets in the order in which a name is looked up. */
export const iconSets = { remixIcons, productIcons, providerIcons, brandIcons };

export type IconName =
  | keyof typeof remixIcons
  | keyof typeof productIcons
  | keyof typeof providerIcons
  | keyof typeof brandIcons;

/** For names that are computed or come from the service. Case matters. */
export const isIconName = (name: string): name is IconName =>
  Object.values(iconSets).some((set) => Object.hasOwn(set, name));

const drawings: Readonly<Record<string, string>> = {
  ...productIcons,
  ...providerIcons,
  ...brandIcons,
};
const glyphs: Readonly<Record<string, string>> = remixIcons;

/** The SVG document of a name, or null when no set holds it. */
export function iconXml(name: string): string | null {
  if (Object.hasOwn(glyphs, name)) {
    return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" fill="currentColor">${glyphs[name]}</svg>`;
  }
  return Object.hasOwn(drawings, name) ? (drawings[name] ?? null) : null;
}
