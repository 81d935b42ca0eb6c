/*
 * Shows the cells for the code, the address it went to and the button that verifies it. The digits
 * live in `form`, while the address and the time of sending come from `flow`. That time drives a
 * countdown, which holds back the resend link until it reaches zero.
 */
import { useEffect, useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useShellSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import type { ClerkSignInHandle } from "@/services/signin/clerk/useClerkSignIn";
import { resendLeft } from "@/services/signin/loginView";
import { CodeCells } from "./CodeCells";
import { LoginButton } from "./LoginButton";
import { LoginLink } from "./LoginLink";
import { UnderRow } from "./UnderRow";
import type { ClerkForm } from "./useClerkForm";

type Props = { form: ClerkForm; flow: ClerkSignInHandle };

/** Takes the code that was sent. */
export function CodeForm({ form, flow }: Props) {
  const { t } = useT();
  const { color } = useTheme();
  const { under } = useShellSpec().login;
  // This number hides the imported function of the same name inside the component;
  // `useResendLeft`, outside it, still calls the function.
  const resendLeft = useResendLeft(flow.sentAt);
  const { locked, verify, fieldError } = form.view;
  const link = { size: under.size, lineHeight: under.lh };
  const text = { fontSize: under.size, lineHeight: under.lh };
  return (
    <>
      <CodeCells
        label={t("Verification code")}
        value={form.code}
        onChange={form.typeCode}
        invalid={fieldError !== null}
        disabled={!form.free}
      />
      <UnderRow
        error={fieldError && t(fieldError)}
        lines={2}
        end={
          <LoginLink
            quiet
            {...link}
            label={resendLeft > 0 ? `${t("Resend")} ${resendLeft}s` : t("Resend code")}
            disabled={!form.free || resendLeft > 0}
            onPress={form.resendCode}
          />
        }
      >
        <View style={styles.sentTo}>
          <Text style={[text, styles.words, { color: color.textTertiary }]}>{t("Sent to")}</Text>
          <Text numberOfLines={1} style={[text, styles.address, { color: color.textSecondary }]}>
            {flow.email}
          </Text>
          <LoginLink {...link} label={t("Change")} disabled={locked} onPress={flow.changeEmail} />
        </View>
      </UnderRow>
      <LoginButton
        kind="primary"
        title={t(verify.title)}
        busy={verify.busy}
        disabled={!form.free}
        onPress={form.verify}
      />
    </>
  );
}

/**
 * Well under a second, so that the number shown changes soon after each second is over and none is
 * skipped when a timer runs a little late.
 */
const TICK_MS = 250;

/** Seconds until a code may be sent again, counting down. */
function useResendLeft(sentAt: number | null): number {
  // Moves only while the interval below runs, and so stands still once a countdown is over. Say it
  // stopped at 60,000 and a new code is sent at 90,000: the later of the two is taken, and the new
  // countdown starts from its own beginning rather than from the old tick.
  const [now, setNow] = useState(() => Date.now());
  // After a pause the last tick is older than the new code.
  const left = resendLeft(sentAt, Math.max(now, sentAt ?? 0));
  // The effect depends on this boolean and not on the seconds, so one interval serves a whole
  // countdown. It is cleared when the count reaches zero or the form goes away, and a new code
  // starts another.
  const counting = left > 0;
  useEffect(() => {
    if (!counting) return;
    const timer = setInterval(() => setNow(Date.now()), TICK_MS);
    return () => clearInterval(timer);
  }, [counting]);
  return left;
}

const styles = StyleSheet.create({
  sentTo: { flexDirection: "row", alignItems: "center", flexShrink: 1, gap: 4 },
  // Browsers would break them before they shorten the address.
  words: { flexShrink: 0 },
  address: { flexShrink: 1, fontWeight: "500" },
});
