import { type ComponentType, use } from "react";
import { Platform, StyleSheet, type TextProps, unstable_TextAncestorContext } from "react-native";
import { useThemeSettings } from "../theme/ThemeProvider";
import { withTabStops } from "./tabStops";

/** React Native's own, by the name that `metro.config.js` gives it. */
const PlatformText: ComponentType<TextProps> = require("react-native-own-text").default;

/**
 * Every text on phones, also those of libraries: `metro.config.js` puts this in the place of React
 * Native's `Text`, to pass by four of its faults:
 *
 * - On Android with "Bold text" a text that names neither weight nor font is measured in thin letters
 *   and drawn in bold ones, so its last letters are cut off (`TextLayoutManager.kt`).
 * - On Android a tab is hardly as wide as a letter, and code would lose its indentation.
 * - On an iPhone a text keeps its box when the phone's letters get another size (issue 52895). A new
 *   one is measured.
 * - An iPhone leaves out a last line that doesn't quite fit, and rounding may take a hair of the box's
 *   height (issue 57920). Lines that are a hair lower fit.
 */
export default function PhoneText({ style, ...props }: TextProps) {
  const { fontScale } = useThemeSettings();
  // A text within another shares its weight and its box.
  if (use(unstable_TextAncestorContext)) return <PlatformText {...props} style={style} />;
  const { lineHeight } = StyleSheet.flatten(style) ?? {};
  const lower = Platform.OS === "ios" && lineHeight ? { lineHeight: lineHeight - HAIR } : null;
  const { children } = props;
  const isPlain = Platform.OS === "android" && typeof children === "string";
  return (
    <PlatformText key={fontScale} {...props} style={[styles.text, style, lower]}>
      {isPlain ? withTabStops(children) : children}
    </PlatformText>
  );
}

/** The hundred lines that a long text's pieces have must not come to whole pixels again. */
const HAIR = 0.011;

const styles = StyleSheet.create({ text: { fontWeight: "400" } });
