/*
 * Takes the address and sends the code, by the button or the keyboard's return key; both call
 * `form.sendCode`. The field heeds `locked` and the button `form.free`, so one can be disabled
 * while the other isn't.
 */
import { useT } from "@/i18n/useT";
import { LoginButton } from "./LoginButton";
import { LoginField } from "./LoginField";
import { UnderRow } from "./UnderRow";
import type { ClerkForm } from "./useClerkForm";

/** Asks where to send the code. */
export function EmailCodeForm({ form }: { form: ClerkForm }) {
  const { t } = useT();
  const { locked, send, fieldError } = form.view;
  return (
    <>
      <LoginField
        label={t("Email")}
        value={form.email}
        onChangeText={form.typeEmail}
        invalid={fieldError !== null}
        disabled={locked}
        onSubmit={form.sendCode}
      />
      <UnderRow error={fieldError && t(fieldError)} />
      <LoginButton
        kind="primary"
        title={t(send.title)}
        busy={send.busy}
        disabled={!form.free}
        onPress={form.sendCode}
      />
    </>
  );
}
