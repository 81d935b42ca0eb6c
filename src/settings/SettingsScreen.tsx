import { StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useLoad } from "@/common/useLoad";
import { APP_VERSION } from "@/config/appVersion";
import { BRAND } from "@/config/brand";
import { Button } from "@/design/kit/Button";
import { Group } from "@/design/kit/Group";
import { OptionRow } from "@/design/kit/OptionRow";
import { Row } from "@/design/kit/Row";
import { RowIcon } from "@/design/kit/RowIcon";
import { Screen } from "@/design/kit/Screen";
import { useTheme } from "@/design/theme/useTheme";
import type { Locale } from "@/i18n/locale";
import { useT } from "@/i18n/useT";
import { LOCALES } from "@/services/remembered/appearance";
import { useServices } from "@/services/useServices";
import type { Me } from "@/shell/feedReplies";
import { AppearanceTiles } from "./AppearanceTiles";
import { usePreferences } from "./usePreferences";

/** Each in its own language, so that whoever can't read the present one finds the way. */
const LOCALE_NAMES: Record<Locale, string> = { "zh-CN": "简体中文", en: "English" };

export function SettingsScreen() {
  const { t, zhEn } = useT();
  const { type, color, fonts } = useTheme();
  const insets = useSafeAreaInsets();
  const { api, platform } = useServices();
  const { locale, setLocale, mode, setMode, family } = usePreferences();
  const me = useLoad(() => api.call<Me>("account.GetMe"), [api]);
  const retry = me.error ? { label: t("Retry"), onPress: () => void me.reload() } : undefined;

  return (
    <Screen grouped>
      <View style={[styles.head, { marginTop: insets.top }]}>
        <Text role="heading" style={type.navTitle}>
          {t("Settings")}
        </Text>
      </View>
      <Group label={t("Account")} action={retry} footer={me.error}>
        <Row
          icon={<RowIcon name="person" />}
          title={t("Your account")}
          value={me.data?.display_name}
        />
      </Group>
      <Group label={t("Language")}>
        {LOCALES.map((each) => (
          <OptionRow
            key={each}
            title={LOCALE_NAMES[each]}
            selected={each === locale}
            onPress={() => setLocale(each)}
          />
        ))}
      </Group>
      <Group label={t("Appearance")}>
        <AppearanceTiles value={mode} family={family} onChange={setMode} />
      </Group>
      <View style={styles.signOut}>
        <Button
          variant="danger"
          title={t("Sign out")}
          onPress={() => void platform.auth.signOut()}
        />
      </View>
      <Text style={[styles.product, { color: color.textTertiary, fontFamily: fonts.mono }]}>
        {zhEn(BRAND.productName)} · {APP_VERSION}
      </Text>
    </Screen>
  );
}

const styles = StyleSheet.create({
  head: { height: 64, justifyContent: "center", paddingHorizontal: 16 },
  signOut: { marginTop: 26, alignItems: "center" },
  product: { marginTop: 28, textAlign: "center", fontSize: 12 },
});
