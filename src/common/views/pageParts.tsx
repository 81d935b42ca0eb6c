import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { Button, Caption, type CaptionProps, Inset, useMetrics, useTheme } from "@/design";

type LeadProps = { children: ReactNode; tone?: CaptionProps["tone"]; top?: number };

/** What a page is about, in a few words at its top. */
export function Lead({ children, tone, top = 4 }: LeadProps) {
  return (
    <Inset style={{ paddingTop: top }}>
      <Caption inset tone={tone}>
        {children}
      </Caption>
    </Inset>
  );
}

type DangerFooterProps = { title: string; onPress: () => void; note?: string };

/** The button for an action that can't be undone, at the foot of the page however short that is. */
export function DangerFooter({ title, onPress, note }: DangerFooterProps) {
  const { color } = useTheme();
  const { pageX, gap, sectionY } = useMetrics();
  return (
    <View style={[styles.foot, { gap, paddingHorizontal: pageX, paddingTop: sectionY }]}>
      <Button variant="danger" title={title} onPress={onPress} />
      {note ? <Text style={[styles.note, { color: color.textTertiary }]}>{note}</Text> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  foot: { flexGrow: 1, justifyContent: "flex-end", alignItems: "center" },
  note: { fontSize: 12.5, lineHeight: 18, textAlign: "center" },
});
