import { pick, type Theme, useTheme } from "@/design";

/** The colour of a sheet's panel. */
export const sheetBg = (theme: Theme): string =>
  theme.resolve(pick(theme.spec.sheet, "large").root.background) ?? theme.color.sheet;

/** The same, for what lies in a sheet and has to blend into it. */
export const useSheetBg = (): string => sheetBg(useTheme());
