import { View } from "react-native";
import { useDoublePressGuard, useShellSpec } from "@/design";
import { useT } from "@/i18n/useT";
import { browserLoginView, LOGIN_SECTIONS } from "@/services/signin/loginView";
import { useBrowserSignIn } from "@/services/signin/useBrowserSignIn";
import { LoginAlert } from "./LoginAlert";
import { LoginButton } from "./LoginButton";
import { LoginFooter } from "./LoginFooter";
import { LoginFrame } from "./LoginFrame";
import { LoginLink } from "./LoginLink";

/** One button, which signs in on the gateway's page. */
export function BrowserLogin({ authorizeBase }: { authorizeBase: string }) {
  const { t } = useT();
  const { login } = useShellSpec();
  const flow = useBrowserSignIn(authorizeBase);
  const { alert, cancel, locked, primary } = browserLoginView(flow, flow.continueKey);
  const press = () => {
    if (!locked) void flow[primary.action]();
  };
  return (
    <LoginFrame alert={alert && <LoginAlert message={t(alert)} />}>
      <LoginButton
        kind="primary"
        title={t(primary.title)}
        busy={primary.busy}
        disabled={locked}
        onPress={press}
      />
      {/* It has its room from the start, or the button above would rise as soon as it is pressed. */}
      <View style={{ minHeight: login.switch.size * CANCEL_LINE, alignItems: "center" }}>
        {cancel ? <CancelLink onPress={flow.cancel} /> : null}
      </View>
      <LoginFooter sections={LOGIN_SECTIONS.browser} sentence="signIn" />
    </LoginFrame>
  );
}

/** How much higher than its letters the link may get. */
const CANCEL_LINE = 1.5;

function CancelLink({ onPress }: { onPress: () => void }) {
  const { t } = useT();
  const { login } = useShellSpec();
  return (
    <View style={useDoublePressGuard()}>
      <LoginLink quiet label={t("Cancel")} size={login.switch.size} onPress={onPress} />
    </View>
  );
}
