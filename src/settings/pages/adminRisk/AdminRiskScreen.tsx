/*
 * Asks the user to accept the risks of admin access, either before a first task or before the
 * access is turned on, as the route's mode says. Accepting goes through acceptAdminRisks; only
 * when that succeeds does the page close and, where adminRiskNext names a chat, open it. A failure
 * leaves the page up with an alert. Both buttons do nothing during the short pause after the page
 * appears, and both are disabled while an acceptance is under way.
 */
import { useEffect, useState } from "react";
import { ScrollView, StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useNavigation } from "@/common/navigation/useNavigation";
import { useAccount, useMe } from "@/data/account/useAccount";
import {
  Button,
  ButtonRow,
  confirmAlert,
  Icon,
  PressPause,
  SheetHeader,
  useMetrics,
  useTheme,
  wrappedText,
} from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { ADMIN_RISKS, acceptAdminRisks, adminRiskNext } from "./adminRisk";

/**
 * The least space under the buttons: with a bottom inset of 0 they get 26, with an inset of 34
 * they get 34.
 */
const LEAST_BELOW = 26;

/** What admin access on the cloud computer means, to be accepted before it is used or turned on. */
export function AdminRiskScreen({ route }: ScreenProps<"AdminRisk">) {
  const { mode, sessionId } = route.params;
  const first = mode === "first";
  const { color, type, skin } = useTheme();
  const { pageX } = useMetrics();
  const { bottom } = useSafeAreaInsets();
  const { t, errText } = useT();
  const { api, platform } = useServices();
  const navigation = useNavigation();
  const close = useCloseScreen();
  const account = useAccount();
  // Loaded now, so that the acceptance finds the user's record at hand.
  useMe();
  // The page comes up where Start was pressed, and a second press isn't meant for it.
  const [pause] = useState(() => new PressPause());
  // The pause is one object for the life of the page, so it begins once and not after every
  // render. The handlers read it at the moment of a press.
  useEffect(() => pause.begin(), [pause]);

  function cancel() {
    if (!pause.on) close();
  }

  const accept = useOneAtATime(async () => {
    if (pause.on) return;
    // Read before anything is awaited, so the acceptance belongs to whoever was signed in at the
    // press. It may be undefined, and then the account has to say who the user is.
    const tokenUserId = platform.auth.peek()?.user_id;
    try {
      await acceptAdminRisks({ api, account, storage: platform.storage, mode, tokenUserId });
    } catch (error) {
      // The return below keeps a failed acceptance from closing the page or opening the chat, so
      // the user can simply press again.
      const title = errText(error, t("Couldn’t save. Try again."));
      void confirmAlert({ title, confirm: t("OK"), cancel: null });
      return;
    }
    const next = adminRiskNext(mode, sessionId);
    const closed = close();
    // The chat opens only after this page has really closed; if close reports that it didn't, the
    // user stays where they are.
    if (closed && next.kind === "chat") navigation.navigate("Chat", { sessionId: next.sessionId });
    return closed;
  });

  const shared = { disabled: accept.underWay, style: skin === "ios" && styles.roundButton };
  // The same two buttons go into either layout further down, depending on the skin. They need
  // their keys because they are rendered as an array.
  const buttons = [
    <Button key="cancel" {...shared} variant="secondary" title={t("Cancel")} onPress={cancel} />,
    <Button
      key="accept"
      {...shared}
      variant="filled"
      title={first ? t("I understand, start") : t("Turn on")}
      onPress={accept.run}
    />,
  ];

  // Only the risks scroll. The header and the buttons stay outside the ScrollView, so that they
  // remain in reach in a low window, where the outer view shrinks and the list gives way.
  return (
    <View style={styles.shrinking}>
      <SheetHeader
        wraps
        title={first ? t("Your first task on the cloud computer") : t("Turn on admin access?")}
      />
      <ScrollView
        nestedScrollEnabled
        style={styles.scroll}
        contentContainerStyle={[styles.content, { paddingHorizontal: pageX }]}
      >
        {first ? (
          <Text style={[wrappedText, type.body]}>
            {t("Admin access is on, so this agent can change the whole computer:")}
          </Text>
        ) : null}
        {ADMIN_RISKS.map((risk) => (
          <View key={risk} style={styles.risk}>
            <Icon name="warn" size={20} color={color.warningText} />
            <Text
              style={[styles.shrinking, wrappedText, type.alertBody, { color: color.textPrimary }]}
            >
              {t(risk)}
            </Text>
          </View>
        ))}
      </ScrollView>
      <View style={{ paddingHorizontal: pageX, paddingBottom: Math.max(bottom, LEAST_BELOW) }}>
        {skin === "ios" ? (
          <ButtonRow>{buttons}</ButtonRow>
        ) : (
          <View style={styles.buttons}>{buttons}</View>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  shrinking: { flexShrink: 1 },
  // The sheet is as high as its content; that scrolls only where the window is lower still.
  scroll: { flexGrow: 0 },
  content: { paddingTop: 8, paddingBottom: 24, gap: 16 },
  risk: { flexDirection: "row", gap: 12 },
  buttons: { flexDirection: "row", flexWrap: "wrap", justifyContent: "flex-end", gap: 8 },
  roundButton: { height: 44, borderRadius: 22 },
});
