import { createContext, type ReactNode, useCallback, useContext, useMemo, useState } from "react";
import { useWindowDimensions } from "react-native";
import type { Family, Mode, Skin } from "./families";

export type ThemeSettings = {
  family: Family;
  /** "system" follows the device. */
  mode: "system" | Mode;
  /** "auto" is the android skin. */
  skin: "auto" | Skin;
};

type Published = {
  settings: ThemeSettings;
  /** How many times the usual size the phone's owner has all letters. */
  fontScale: number;
  /** Merges into the newest settings, so two calls in a row both count. */
  set: (patch: Partial<ThemeSettings>) => void;
};

const DEFAULTS: ThemeSettings = { family: "midnight", mode: "system", skin: "auto" };

const ThemeContext = createContext<Published>({
  settings: DEFAULTS,
  fontScale: 1,
  set: () => {},
});

/** Holds the settings for the views below it. `initial` is read only on mount. */
export function ThemeProvider(props: { initial?: Partial<ThemeSettings>; children: ReactNode }) {
  const [settings, setSettings] = useState(() => ({ ...DEFAULTS, ...props.initial }));
  const set = useCallback(
    (patch: Partial<ThemeSettings>) => setSettings((now) => ({ ...now, ...patch })),
    [],
  );
  const { fontScale } = useWindowDimensions();
  const published = useMemo(() => ({ settings, fontScale, set }), [settings, fontScale, set]);
  return <ThemeContext value={published}>{props.children}</ThemeContext>;
}

export const useThemeSettings = (): Published => useContext(ThemeContext);
