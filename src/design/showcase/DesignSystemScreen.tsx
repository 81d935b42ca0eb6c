/*
 * Draws a scrolling page of samples under a theme provider of its own, nested in the app's. The
 * outer settings are read once as the starting point. Below the nested provider, the switches
 * write to that one, and the sections redraw in the theme it gives. The samples come from
 * `SECTIONS`, and the icons follow as a last section.
 */
import type { ReactNode } from "react";
import { ScrollView, StyleSheet, Text, View } from "react-native";
import { SegmentedControl } from "../kit/fields/SegmentedControl";
import { FAMILIES } from "../theme/families";
import { ThemeProvider, useThemeSettings } from "../theme/ThemeProvider";
import { useTheme } from "../theme/useTheme";
import { familyName } from "./familyName";
import { IconGallery } from "./IconGallery";
import { SECTIONS } from "./sections";

/**
 * The whole kit on one page, for developers. Its theme switches affect only this page, and are
 * forgotten when it closes.
 */
export function DesignSystemScreen() {
  // Read outside the nested provider, so these are the app's settings.
  const { settings } = useThemeSettings();
  return (
    <ThemeProvider initial={settings}>
      <Preview />
    </ThemeProvider>
  );
}

const SKINS = [
  { value: "ios", label: "iOS" },
  { value: "android", label: "Android" },
] as const;
/**
 * Built from the theme's own list, so a family added there gets its switch here.
 */
const FAMILY_ITEMS = FAMILIES.map((value) => ({ value, label: familyName(value) }));
const MODES = [
  { value: "light", label: "浅色" },
  { value: "dark", label: "深色" },
] as const;

/**
 * A component of its own, because the hooks find the nested provider only from beneath it. Called
 * in `DesignSystemScreen`, they would read and change the app's theme.
 */
function Preview() {
  // Skin and mode are taken from the theme as drawn, so their switches show what is in effect. The
  // family comes from the settings.
  const { color, skin, mode } = useTheme();
  const { settings, set } = useThemeSettings();
  // A section's `render` gets a capitalised name so that JSX mounts it as a component, which lets
  // samples such as `Choices` keep state. A section without `bg` lies on the canvas colour. Taps
  // that a sample handles still count while the keyboard is open.
  return (
    <ScrollView
      style={{ flex: 1, backgroundColor: color.canvas }}
      contentContainerStyle={styles.content}
      contentInsetAdjustmentBehavior="automatic"
      keyboardShouldPersistTaps="handled"
    >
      <View style={styles.switches}>
        <SegmentedControl items={SKINS} value={skin} onChange={(skin) => set({ skin })} />
        <SegmentedControl
          items={FAMILY_ITEMS}
          value={settings.family}
          onChange={(family) => set({ family })}
        />
        <SegmentedControl items={MODES} value={mode} onChange={(mode) => set({ mode })} />
      </View>
      {SECTIONS.map(({ id, title, desc, bg, render: Samples }) => (
        <Section key={id} title={title} desc={desc}>
          <View style={{ backgroundColor: color[bg ?? "canvas"] }}>
            <Samples />
          </View>
        </Section>
      ))}
      <Section title="图标">
        <IconGallery />
      </Section>
    </ScrollView>
  );
}

/**
 * The heading's colour comes from the theme on each render, since the static styles below can't
 * follow a switch. Without a `desc` no empty line is left.
 */
function Section({ title, desc, children }: { title: string; desc?: string; children: ReactNode }) {
  const { color } = useTheme();
  return (
    <View style={styles.section}>
      <Text role="heading" style={[styles.title, { color: color.textHeading }]}>
        {title}
      </Text>
      {desc ? <Text style={[styles.desc, { color: color.textTertiary }]}>{desc}</Text> : null}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  content: { paddingBottom: 60 },
  switches: { paddingTop: 12, paddingHorizontal: 16, gap: 10 },
  section: { paddingTop: 26 },
  title: { paddingHorizontal: 20, fontSize: 15, fontWeight: "600" },
  desc: { paddingTop: 2, paddingBottom: 6, paddingHorizontal: 20, fontSize: 12 },
});
