import { useTheme } from "../theme/useTheme";
import { shells } from "./shellSpec";
import type { ShellSpec } from "./shellTables";

/** Measurements of the screens around the chat; the same record as long as the skin stays. */
export const useShellSpec = (): ShellSpec => shells[useTheme().skin];

/** The surface behind the drawer. */
export function useDrawerBg(): string {
  const { spec, resolve, m3, color } = useTheme();
  return resolve(spec.drawer?.default?.root.background) ?? m3?.low ?? color.sidebar;
}
