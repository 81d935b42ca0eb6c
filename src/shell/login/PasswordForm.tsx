/*
 * The email and password step of the sign-in. It keeps no text itself: values, handlers and the
 * locked state come from the form, and the error only decides which field is marked. Return in the
 * first field moves on to the second, and there it submits just as the button does.
 */
import { useRef } from "react";
import type { TextInput } from "react-native";
import { useT } from "@/i18n/useT";
import type { SignInError } from "@/services/signin/signInError";
import { LoginButton } from "./LoginButton";
import { LoginField } from "./LoginField";
import { UnderRow } from "./UnderRow";
import type { ClerkForm } from "./useClerkForm";

export function PasswordForm({ form, error }: { form: ClerkForm; error: SignInError | null }) {
  const { t } = useT();
  const passwordField = useRef<TextInput>(null);
  const { locked, password, fieldError } = form.view;
  // Only picks the field: nothing is marked while fieldError is null. With one set,
  // "invalid_email" marks the email, and any other reason marks the password.
  const emailIsWrong = error?.reason === "invalid_email";
  return (
    <>
      <LoginField
        kind="username"
        returnKey="next"
        label={t("Email")}
        value={form.email}
        onChangeText={form.typeEmail}
        invalid={fieldError !== null && emailIsWrong}
        disabled={locked}
        onSubmit={() => passwordField.current?.focus()}
      />
      <LoginField
        kind="password"
        label={t("Password")}
        value={form.password}
        onChangeText={form.typePassword}
        invalid={fieldError !== null && !emailIsWrong}
        disabled={locked}
        onSubmit={form.signInWithPassword}
        inputRef={passwordField}
      />
      <UnderRow error={fieldError && t(fieldError)} />
      <LoginButton
        kind="primary"
        title={t(password.title)}
        busy={password.busy}
        disabled={!form.free}
        onPress={form.signInWithPassword}
      />
    </>
  );
}
