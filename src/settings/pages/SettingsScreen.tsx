import { useLayoutEffect } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useFailureText } from "@/common/load/useLoad";
import { useNavigation } from "@/common/navigation/useNavigation";
import { APP_VERSION } from "@/config/appVersion";
import { BRAND } from "@/config/brand";
import { useMe } from "@/data/account/useAccount";
import {
  Button,
  Close,
  Group,
  IconButton,
  OptionRow,
  Row,
  RowIcon,
  Screen,
  useTheme,
} from "@/design";
import type { Locale } from "@/i18n/locale";
import { useT } from "@/i18n/useT";
import { LOCALES } from "@/services/remembered/appearance";
import { useServices } from "@/services/useServices";
import { useModalHeader } from "../kit/useModalHeader";
import { AppearanceTiles } from "./AppearanceTiles";
import { usePreferences } from "./usePreferences";

/** Each in its own language, so that whoever can't read the present one finds the way. */
const LOCALE_NAMES: Record<Locale, string> = { "zh-CN": "简体中文", en: "English" };

export function SettingsScreen() {
  const { t, zhEn } = useT();
  const { color, fonts } = useTheme();
  const { platform } = useServices();
  const { locale, setLocale, mode, setMode, family } = usePreferences();
  useModalHeader();
  const navigation = useNavigation();
  useLayoutEffect(() => {
    const close = (
      <IconButton
        label={t("Close")}
        onPress={() => navigation.goBack()}
        icon={<Close color={color.textHeading} />}
      />
    );
    navigation.setOptions({ headerLeft: () => close });
  }, [navigation, t, color]);
  const me = useMe();
  const failure = useFailureText(me);
  const retry = failure ? { label: t("Retry"), onPress: () => void me.reload() } : undefined;

  return (
    <Screen grouped>
      <Group label={t("Account")} action={retry} footer={failure}>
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
  signOut: { marginTop: 26, alignItems: "center" },
  product: { marginTop: 28, textAlign: "center", fontSize: 12 },
});
