import { useTheme } from "../theme/useTheme";
import type { GroupName } from "./spec";
import type { ComponentSpec } from "./specBox";

const NONE: ComponentSpec = {};

/** One component's measurements in the current skin. `pick` chooses the variant. */
export const useSpec = (group: GroupName): ComponentSpec => useTheme().spec[group] ?? NONE;
