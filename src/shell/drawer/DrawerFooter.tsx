import { StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { avatarInitials } from "@/common/format/avatarInitials";
import {
  alpha,
  Icon,
  LARGE_LETTERS,
  Pressable,
  rippleOf,
  roundRipple,
  type Theme,
  useShellSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";

type DrawerFooterProps = {
  userName?: string;
  userEmail?: string;
  onSettings: () => void;
  onNewSession: () => void;
};

/** Two buttons: the user's initials, which open the settings, and a new session. */
export function DrawerFooter({ onNewSession, ...account }: DrawerFooterProps) {
  const insets = useSafeAreaInsets();
  const { padding, gap } = useShellSpec().drFooter;
  const [paddingTop, paddingRight, bottom, paddingLeft] = padding;
  const paddingBottom = Math.max(bottom, insets.bottom);
  return (
    <View style={[styles.footer, { paddingTop, paddingRight, paddingBottom, paddingLeft, gap }]}>
      <AccountButton {...account} />
      <NewSession onPress={onNewSession} />
    </View>
  );
}

function AccountButton({
  userName,
  userEmail,
  onSettings,
}: Omit<DrawerFooterProps, "onNewSession">) {
  const theme = useTheme();
  const { color, skin, type } = theme;
  const { t } = useT();
  const { hit, avatar } = useShellSpec().drFooter;
  const who = userName?.trim() || userEmail?.trim();
  return (
    <Pressable
      role="button"
      aria-label={who ? `${who} · ${t("Settings")}` : t("Settings")}
      onPress={onSettings}
      ripple={roundRipple(theme, hit, "strong")}
      style={[styles.centred, { width: hit, height: hit }]}
    >
      {({ pressed }) => (
        <View
          style={[
            styles.centred,
            styles.avatar,
            {
              width: avatar,
              height: avatar,
              borderRadius: avatar / 2,
              borderColor: color.borderStrong,
              backgroundColor: pressed && skin === "ios" ? color.fill : color.surface,
            },
          ]}
        >
          <Text
            maxFontSizeMultiplier={LARGE_LETTERS}
            style={[type.body, styles.initials, { color: color.textHeading }]}
          >
            {avatarInitials(userName, userEmail)}
          </Text>
        </View>
      )}
    </Pressable>
  );
}

function NewSession({ onPress }: { onPress: () => void }) {
  const theme = useTheme();
  const { color, skin } = theme;
  const { t } = useT();
  const { h, minW, padding, radius, gap, size, weight, icon } = useShellSpec().drNew;
  const [paddingTop, paddingRight, paddingBottom, paddingLeft] = padding;
  return (
    <Pressable
      role="button"
      onPress={onPress}
      ripple={rippleOf(theme, color.onAccent, "strong")}
      style={({ pressed }) => [
        styles.centred,
        styles.newSession,
        { minHeight: h, minWidth: minW, borderRadius: radius, gap },
        { paddingTop, paddingRight, paddingBottom, paddingLeft },
        { backgroundColor: color.accent, boxShadow: newSessionShadow(theme) },
        pressed && skin === "ios" && styles.shrunk,
      ]}
    >
      <Icon name="plus" size={icon} color={color.onAccent} />
      <Text style={[styles.title, { fontSize: size, fontWeight: weight, color: color.onAccent }]}>
        {t("New session")}
      </Text>
    </Pressable>
  );
}

function newSessionShadow({ skin, dark, color, shadow }: Theme): string | undefined {
  if (skin === "android") return shadow.m3;
  return dark ? undefined : `0px 6px 18px 0px ${alpha(color.accent, 0.28)}`;
}

const styles = StyleSheet.create({
  footer: { flexDirection: "row", alignItems: "center", justifyContent: "space-between" },
  centred: { alignItems: "center", justifyContent: "center" },
  avatar: { borderWidth: 1 },
  initials: { fontWeight: "600" },
  newSession: { flexDirection: "row", flexShrink: 1, overflow: "hidden" },
  title: { flexShrink: 1 },
  shrunk: { transform: [{ scale: 0.97 }] },
});
