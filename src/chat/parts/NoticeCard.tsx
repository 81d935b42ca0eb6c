import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { boxStyle, NamedGroup, pick, textStyle, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { InlineIconButton } from "./InlineIconButton";

export type NoticeCardProps = {
  icon: ReactNode;
  title: string;
  body?: string;
  tone?: "danger" | "warn";
  actions?: ReactNode;
  onDismiss?: () => void;
};

/** Something that the user should know before going on. */
export function NoticeCard({ icon, title, body, tone, actions, onDismiss }: NoticeCardProps) {
  const theme = useTheme();
  const { t } = useT();
  const { color } = theme;
  const { root, parts } = pick(useSpec("chat-notice"), "error");
  const { dismiss } = parts;
  const titleHeight = parts.title?.text?.lineHeight;
  const tints = {
    danger: { borderColor: color.dangerBg },
    warn: { borderColor: color.warningBg, backgroundColor: color.warningBg },
  };
  const plain = { borderColor: color.separator, backgroundColor: color.fillSubtle };
  return (
    <NamedGroup
      name={title}
      style={[styles.card, boxStyle(root, theme), tone ? tints[tone] : plain]}
    >
      <View style={[styles.icon, { width: parts.icon?.w, height: titleHeight }]}>{icon}</View>
      <View style={[styles.column, boxStyle(parts.text, theme)]}>
        <Text
          style={[
            textStyle(parts.title?.text, theme),
            { color: tone === "danger" ? color.dangerText : color.textHeading },
            !body && !actions && styles.alone,
          ]}
        >
          {title}
        </Text>
        {body ? (
          <Text style={[textStyle(parts.body?.text, theme), { color: color.textSecondary }]}>
            {body}
          </Text>
        ) : null}
        {actions ? <View style={styles.actions}>{actions}</View> : null}
      </View>
      {onDismiss ? (
        <View style={[styles.dismiss, { height: titleHeight }]}>
          <InlineIconButton
            icon="close"
            label={t("Dismiss")}
            onPress={onDismiss}
            size={dismiss?.w}
            height={dismiss?.h}
            radius={typeof dismiss?.radius === "number" ? dismiss.radius : undefined}
            iconSize={14}
            color={color.textTertiary}
          />
        </View>
      ) : null}
    </NamedGroup>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: "row", alignItems: "flex-start" },
  icon: { alignItems: "center", justifyContent: "center" },
  column: { flex: 1 },
  dismiss: { justifyContent: "center" },
  alone: { fontWeight: "400" },
  // The negative margin aligns the first action's label, not its touch area, with the text.
  actions: { flexDirection: "row", flexWrap: "wrap", columnGap: 8, marginLeft: -8 },
});
