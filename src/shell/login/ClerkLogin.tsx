/*
 * Lays out the sign-in page from two sources: `flow` holds the state of the sign-in, and `form`
 * wraps it with the typed values, the actions and a `view` of titles and busy marks. Presses go to
 * `form` or `flow`, whose new state then decides which of three forms stands between the providers
 * and the links below. A kit that failed to load goes through `useLoadFor` instead, whose key is
 * set only while `flow.failed` holds.
 */
import { StyleSheet, Text, View } from "react-native";
import { useLoadFor } from "@/common/load/useLoadFor";
import type { RouteParams } from "@/common/navigation/routeNames";
import { Icon, useShellSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { useClerkSignIn } from "@/services/signin/clerk/useClerkSignIn";
import { credentialSwitch, LOGIN_SECTIONS, NEW_TO_BRAND } from "@/services/signin/loginView";
import { useServices } from "@/services/useServices";
import { CodeForm } from "./CodeForm";
import { EmailCodeForm } from "./EmailCodeForm";
import { LoginAlert } from "./LoginAlert";
import { LoginButton } from "./LoginButton";
import { LoginFooter } from "./LoginFooter";
import { LoginFrame } from "./LoginFrame";
import { LoginLink } from "./LoginLink";
import { OrLine } from "./OrLine";
import { PasswordForm } from "./PasswordForm";
import { StepIn } from "./StepIn";
import { useClerkForm } from "./useClerkForm";

/** Signing in or up with another account, a code sent by e-mail or a password. */
export function ClerkLogin({ params }: { params: RouteParams["Login"] }) {
  const { t } = useT();
  const { color } = useTheme();
  const { login } = useShellSpec();
  const flow = useClerkSignIn(useServices().platform.auth);
  const form = useClerkForm(flow, params);
  // What stays in `view` is looked up by provider name below, so each name in `providers` needs an
  // entry with a title and a busy mark.
  const { alert, blocked, locked, retry, ...view } = form.view;
  // It also loads again by itself when the network or the user returns.
  const kit = useLoadFor(flow.failed ? "kit" : undefined, flow.load);
  const signingIn = flow.mode === "signIn";
  const switchLabel = credentialSwitch(flow);
  // A password is only for signing in. When signing up, or where passwords aren't available, the
  // e-mail form is shown even if `credential` still says "password".
  const withPassword = signingIn && flow.passwordAvailable && flow.credential === "password";

  const mark = { size: login.btn.icon, color: color.textPrimary };
  // The `as const` keeps the names as literal types, which `view[name]` and
  // `form.signInWith(name)` depend on. Apple comes first, or is left out altogether.
  const providers = [
    ...(flow.apple ? [{ name: "apple", icon: <Icon name="apple" {...mark} /> } as const] : []),
    { name: "google", icon: <Icon name="google-g" {...mark} /> },
    { name: "github", icon: <Icon name="github" {...mark} /> },
  ] as const;

  /** What can be done about the alert: load the kit again, or repeat or leave the step that failed. */
  const alertActions = () => {
    const { size } = login.alert;
    const again = t(retry.title);
    // A failed kit is dealt with first: there is no step to cancel then, so reloading is the one
    // action, and its link is disabled while a load runs.
    if (flow.failed) {
      const reload = () => void kit.reload();
      return <LoginLink size={size} label={again} disabled={kit.loading} onPress={reload} />;
    }
    // An alert that blocks nothing gets no actions, since the form below it can still be used.
    if (!blocked) return null;
    const leave = () => void flow.reset();
    return (
      <>
        <LoginLink quiet size={size} label={t("Cancel")} disabled={locked} onPress={leave} />
        <LoginLink size={size} label={again} disabled={locked} onPress={form.retry} />
      </>
    );
  };

  // Keyed by the step, `StepIn` is mounted anew when the step changes, and `form.dir` tells it the
  // direction. Switching between password and e-mailed code within a step swaps only the form
  // inside it. The alert's actions are worked out only when there is an alert to hold them.
  return (
    <LoginFrame alert={alert && <LoginAlert message={t(alert)} actions={alertActions()} />}>
      {providers.map(({ name, icon }) => (
        <LoginButton
          key={name}
          kind="provider"
          title={t(view[name].title)}
          icon={icon}
          busy={view[name].busy}
          disabled={!form.free}
          onPress={() => form.signInWith(name)}
        />
      ))}
      <OrLine label={signingIn ? t("or use email") : t("or sign up with email")} />

      <StepIn key={flow.step} dir={form.dir} style={{ gap: login.formGap }}>
        {flow.step === "code" ? (
          <CodeForm form={form} flow={flow} />
        ) : withPassword ? (
          <PasswordForm form={form} error={flow.error} />
        ) : (
          <EmailCodeForm form={form} />
        )}
      </StepIn>

      {switchLabel ? (
        <View style={styles.centred}>
          <LoginLink
            quiet
            size={login.switch.size}
            label={t(switchLabel)}
            disabled={!form.free}
            onPress={form.switchCredential}
          />
        </View>
      ) : null}
      <View style={[styles.modes, { gap: login.switch.gap, marginTop: login.switch.top }]}>
        <Text style={{ fontSize: login.switch.size, color: color.textSecondary }}>
          {signingIn ? t(NEW_TO_BRAND) : t("Already have an account?")}
        </Text>
        <LoginLink
          size={login.switch.size}
          label={signingIn ? t("Sign up") : t("Sign in")}
          disabled={locked}
          onPress={form.toggleMode}
        />
      </View>
      <LoginFooter sections={LOGIN_SECTIONS.clerk} sentence={flow.mode} />
    </LoginFrame>
  );
}

const styles = StyleSheet.create({
  centred: { alignItems: "center" },
  modes: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    justifyContent: "center",
  },
});
