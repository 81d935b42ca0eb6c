import { useTheme } from "../theme/useTheme";
import type { ComponentSpec, GroupName } from "./specNames";

const NONE = {};

/** One component's measurements in the current skin. `pick` chooses the variant. */
export const useSpec = <Group extends GroupName>(group: Group): ComponentSpec<Group> =>
  useTheme().spec[group] ?? NONE;
