/*
 * Lays out the login page as one scroll view that gives way to the keyboard: an icon and a heading
 * on top, the alert and the controls in a column below. The upper part grows into spare height and
 * so pushes the column to the foot. Two events move the scroll position: a view that got shorter
 * scrolls to its end, and an alert that appears scrolls to the top. The heading and the column
 * come in 40 and 140 ms late, after the icon.
 */
import { type ReactNode, useEffect, useRef } from "react";
import {
  type LayoutChangeEvent,
  ScrollView,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { Icon, KeyboardAvoidingPage, useShellSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { ComeIn } from "./ComeIn";
import { pageColorOf } from "./loginColors";

type Props = {
  /** Shown above the sign-in controls, and scrolled into view when it appears. */
  alert: ReactNode;
  children: ReactNode;
};

/** The product above, the sign-in controls at the page's foot. With little room the upper part shrinks first. */
export function LoginFrame({ alert, children }: Props) {
  const theme = useTheme();
  const { t } = useT();
  const { login } = useShellSpec();
  const insets = useSafeAreaInsets();
  // The order is that of CSS padding. The top padding also clears the status bar: with top 40,
  // bottom 24 and an inset of 59 it is 59 + 24 = 83, not 40.
  const [top, right, bottom, left] = login.hero;
  const page = useRef<ScrollView>(null);
  // A ref, since a new height needs no render. It starts at 0, so the first layout never counts as
  // shrinking.
  const height = useRef(0);
  // The platform would bring only the field above the keyboard, not its error and its button.
  const keepFormInView = ({ nativeEvent }: LayoutChangeEvent) => {
    // Compared before the new height is stored. From 800 to 500 scrolls to the end; from 500 back
    // to 800 leaves the position alone.
    const shrank = nativeEvent.layout.height < height.current;
    height.current = nativeEvent.layout.height;
    if (shrank) page.current?.scrollToEnd();
  };
  // Reduced to a boolean because the alert's element may be a new object on each render, and the
  // effect would then scroll each time. One alert that directly replaces another doesn't scroll
  // again.
  const alerting = Boolean(alert);
  useEffect(() => {
    if (alerting) page.current?.scrollTo({ y: 0 });
  }, [alerting]);
  return (
    <KeyboardAvoidingPage style={[styles.page, { backgroundColor: pageColorOf(theme) }]}>
      <ScrollView
        ref={page}
        onLayout={keepFormInView}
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
          {alert}
          {children}
        </Rise>
      </ScrollView>
    </KeyboardAvoidingPage>
  );
}

type RiseProps = { delay?: number; style?: StyleProp<ViewStyle>; children: ReactNode };

const Rise = (props: RiseProps) => <ComeIn {...props} entrance="rise" />;

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { flexGrow: 1 },
  hero: { flexGrow: 1, alignItems: "center", justifyContent: "center" },
  icon: { overflow: "hidden" },
  title: { textAlign: "center" },
  column: { width: "100%", alignSelf: "center" },
});
