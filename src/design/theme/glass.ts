import { useTheme } from "./useTheme";

/** No build draws the system's own glass yet: surfaces that name it get its translucent colour. */
export const liquidGlassAvailable = (): boolean => false;

const useSystemGlass = () => useTheme().skin === "ios" && liquidGlassAvailable();

/** Whether a background of the spec is the system's glass. Its surface then draws a `GlassFill` and no background. */
export const useGlass = (background: unknown): boolean =>
  useSystemGlass() && (background === "@glass.glass" || background === "@glass.glassSurface");

/** The same for a button in the header bar. */
export const useNavBarGlass = (navBar?: boolean): boolean => useSystemGlass() && navBar === true;

/** The glass behind a surface's content. */
export const GlassFill = (_props: { radius?: number }) => null;
