import type { ReactNode } from "react";
import { ScrollView, StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { Icon } from "@/design/icons/Icon";
import { KeyboardAvoidingPage } from "@/design/keyboard/KeyboardAvoidingPage";
import { useShellSpec } from "@/design/spec/useShellSpec";
import { useTheme } from "@/design/theme/useTheme";
import { useT } from "@/i18n/useT";
import { pageColorOf } from "./loginColors";
import { Rise } from "./Rise";

/** The product above, the ways in at the page's foot. With little room the upper part shrinks first. */
export function LoginFrame({ children }: { children: ReactNode }) {
  const theme = useTheme();
  const { t } = useT();
  const { login } = useShellSpec();
  const insets = useSafeAreaInsets();
  const [top, right, bottom, left] = login.hero;
  return (
    <KeyboardAvoidingPage style={[styles.page, { backgroundColor: pageColorOf(theme) }]}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.content}
        style={styles.page}
      >
        <View
          style={[
            styles.hero,
            {
              paddingTop: Math.max(top, insets.top + bottom),
              paddingRight: right,
              paddingBottom: bottom,
              paddingLeft: left,
            },
          ]}
        >
          <Rise style={{ marginBottom: login.iconGap }}>
            <View style={[styles.icon, { borderRadius: login.icon * 0.225 }]}>
              <Icon name="app-icon" size={login.icon} />
            </View>
          </Rise>
          <Rise delay={40}>
            <Text
              role="heading"
              style={[
                styles.title,
                {
                  color: theme.color.textHeading,
                  fontSize: login.title,
                  lineHeight: login.titleLh,
                  letterSpacing: login.titleLs,
                  fontWeight: login.titleWeight,
                },
              ]}
            >
              {t("Welcome")}
            </Text>
          </Rise>
        </View>
        <Rise
          delay={140}
          style={[
            styles.column,
            {
              maxWidth: login.maxW || undefined,
              paddingHorizontal: login.px,
              paddingBottom: Math.max(login.bottom, insets.bottom),
              gap: login.gap,
            },
          ]}
        >
          {children}
        </Rise>
      </ScrollView>
    </KeyboardAvoidingPage>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { flexGrow: 1 },
  hero: { flexGrow: 1, alignItems: "center", justifyContent: "center" },
  icon: { overflow: "hidden" },
  title: { textAlign: "center" },
  column: { width: "100%", alignSelf: "center" },
});
