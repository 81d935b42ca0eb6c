/*
 * Draws the pieces that connector pages share: a logo, a page heading, an account badge, a waiting
 * row and a warning icon. Each takes what it shows as props and its colours from the theme, and
 * none keeps state, so a parent changes them only by passing other props. The heading draws its
 * logo through the same component that is exported for use elsewhere, so both pick the same mark
 * for an entry.
 */
import { StyleSheet, Text, View } from "react-native";
import type { ConnectorEntry } from "@/core/contract/connector";
import {
  BalancedText,
  Button,
  connectorMark,
  Group,
  type GroupProps,
  Icon,
  type IconName,
  LARGE_LETTERS,
  Row,
  Spinner,
  useMetrics,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { initials } from "./tools";

function connectorIcon({ logo_key, provider, name }: ConnectorEntry): IconName {
  // The default turns an absent field into an empty hint, so an entry without a `logo_key` simply
  // moves on to the next candidate.
  const mark = (hint = "") => connectorMark(hint);
  // The order runs from the most specific hint to the loosest. The generic icon at the end means
  // that an entry no hint matches still gets a picture.
  return mark(logo_key) ?? mark(provider) ?? mark(name) ?? "client-connector";
}

export function ConnectorLogo({ entry, size }: { entry: ConnectorEntry; size?: number }) {
  const { color } = useTheme();
  return <Icon name={connectorIcon(entry)} size={size} color={color.textHeading} />;
}

/** Which connector a page is about, at its top. */
export function ConnectorHeading({
  entry,
  subtitle,
}: {
  entry: ConnectorEntry;
  subtitle?: string;
}) {
  const { color, skin } = useTheme();
  const { pageX, gap } = useMetrics();
  return (
    <View style={[styles.heading, { gap, paddingHorizontal: 2 * pageX }]}>
      <ConnectorLogo entry={entry} size={44} />
      <Text
        role="heading"
        style={[styles.name, skin === "ios" && styles.iosName, { color: color.textHeading }]}
      >
        {entry.name}
      </Text>
      {subtitle ? (
        <BalancedText style={[styles.subtitle, { color: color.textSecondary }]}>
          {subtitle}
        </BalancedText>
      ) : null}
    </View>
  );
}

/** A round badge that stands for an account. */
export function Initials({ text }: { text: string }) {
  const { color } = useTheme();
  return (
    <View style={[styles.badge, { backgroundColor: color.fill }]}>
      <Text
        aria-hidden
        maxFontSizeMultiplier={LARGE_LETTERS}
        style={[styles.letters, { color: color.textSecondary }]}
      >
        {initials(text)}
      </Text>
    </View>
  );
}

/** While the user is in the browser. */
export function WaitingGroup({
  onCancel,
  footer,
}: { onCancel: () => void } & Pick<GroupProps, "footer">) {
  const { t } = useT();
  return (
    <Group footer={footer}>
      <Row
        icon={<Spinner />}
        title={t("Waiting for sign-in")}
        trailing={<Button variant="outline" size="small" title={t("Cancel")} onPress={onCancel} />}
      />
    </Group>
  );
}

export function WarningIcon() {
  const { color } = useTheme();
  return <Icon name="warn" size={20} color={color.warningText} />;
}

/**
 * The badge's radius is half its side, 14 of 28, which makes it a circle; change the two together.
 */
const styles = StyleSheet.create({
  heading: { alignItems: "center", paddingTop: 12 },
  name: { fontSize: 24, lineHeight: 30, fontWeight: "500", textAlign: "center" },
  iosName: { fontWeight: "600" },
  subtitle: { fontSize: 14, lineHeight: 20, textAlign: "center" },
  badge: {
    width: 28,
    height: 28,
    borderRadius: 14,
    alignItems: "center",
    justifyContent: "center",
  },
  letters: { fontSize: 11, fontWeight: "600" },
});
