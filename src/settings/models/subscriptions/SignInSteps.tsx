import { StyleSheet, View } from "react-native";
import { TrailingLink } from "@/common/views/rowParts";
import { useCopy } from "@/common/views/useCopy";
import { Caption, Group, Inset, Row } from "@/design";
import { useT } from "@/i18n/useT";
import { pasteText } from "./subscriptionSignIn";
import type { SubscriptionLoginControl } from "./useSubscriptionLogin";

type Props = {
  signIn: SubscriptionLoginControl;
  /** Says that the sign-in can't be followed, and offers to try again. */
  offersRetry?: boolean;
};

/** What to do for a sign-in under way. The provider's page and the question for its code may have been closed. */
export function SignInSteps({ signIn, offersRetry }: Props) {
  const { t } = useT();
  const { waiting, stalled, login } = signIn;
  if (!waiting) return null;
  const retries = stalled && offersRetry;
  return (
    <>
      {login?.user_code ? <DeviceCode code={login.user_code} /> : null}
      <Inset gap style={styles.steps}>
        {retries ? <Caption center>{t("Couldn’t check the sign-in status.")}</Caption> : null}
        <View style={styles.links}>
          {retries ? <TrailingLink title={t("Retry")} onPress={signIn.retry} /> : null}
          {stalled ? null : (
            <>
              {login?.verification_url ? (
                <TrailingLink title={t("Open in browser")} onPress={signIn.reopenPage} />
              ) : null}
              {login?.status === "awaiting_code" ? (
                <TrailingLink title={t(pasteText(login))} onPress={signIn.reopenPrompt} />
              ) : null}
            </>
          )}
          <TrailingLink title={t("Cancel")} onPress={signIn.cancel} />
        </View>
      </Inset>
    </>
  );
}

/** A code that the person enters on the provider's page. */
function DeviceCode({ code }: { code: string }) {
  const { t } = useT();
  const { copy } = useCopy();
  return (
    <Group label={t("Enter this code in the browser")}>
      <Row
        title={code}
        strong
        trailing={<TrailingLink title={t("Copy")} onPress={() => copy(code, t("Copied"))} />}
      />
    </Group>
  );
}

const styles = StyleSheet.create({
  steps: { paddingTop: 16 },
  links: {
    flexDirection: "row",
    flexWrap: "wrap",
    justifyContent: "center",
    columnGap: 24,
    rowGap: 16,
  },
});
