import { useEffect, useState } from "react";
import { Pressable, StyleSheet, Text, View } from "react-native";
import { BRAND } from "@/config/brand";
import type { ActiveSite } from "@/config/sites";
import { NetworkError } from "@/core/api/errors";
import { useTheme } from "@/design/theme/useTheme";
import { setLocale } from "@/i18n/locale";
import { useLocale } from "@/i18n/useLocale";
import { useT } from "@/i18n/useT";
import { createHealthProbe } from "@/services/platform/healthProbe";
import { platformScheduler } from "@/services/platform/scheduler";

const probe = createHealthProbe((url, init) => fetch(url, init), platformScheduler);

type Props = { site?: ActiveSite; failure?: unknown };

/** Stands in until there is a screen to sign in on: the product, its site, and whether that answers. */
export function FirstPage({ site, failure }: Props) {
  const { t, tf, failureText } = useT();
  const locale = useLocale();
  const { color } = useTheme();
  const [reached, setReached] = useState<boolean>();
  const [attempt, setAttempt] = useState(0);

  useEffect(() => {
    if (!site || attempt < 0) return;
    let current = true;
    probe(site.site).then((result) => current && setReached(result.ok));
    return () => {
      current = false;
    };
  }, [site, attempt]);

  const state = () => {
    if (failure) return failureText(failure);
    if (!site || reached === undefined) return t("Connecting…");
    if (!reached) return failureText(new NetworkError());
    return tf("Connected to {site}", { site: site.apiBase.replace(/^https?:\/\//, "") });
  };

  return (
    <View style={[styles.page, { backgroundColor: color.canvas }]}>
      <Text style={[styles.name, { color: color.textPrimary }]}>{BRAND.name}</Text>
      <Text style={[styles.text, { color: color.textSecondary }]}>{state()}</Text>
      {reached === false && (
        <Pressable role="button" onPress={() => setAttempt(attempt + 1)}>
          <Text style={[styles.text, { color: color.accentText }]}>{t("Try again")}</Text>
        </Pressable>
      )}
      <Pressable role="button" onPress={() => setLocale(locale === "en" ? "zh-CN" : "en")}>
        <Text style={[styles.text, { color: color.accentText }]}>
          {locale === "en" ? "简体中文" : "English"}
        </Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: "center", justifyContent: "center", gap: 16, padding: 24 },
  name: { fontSize: 24, fontWeight: "600" },
  text: { fontSize: 16, textAlign: "center" },
});
