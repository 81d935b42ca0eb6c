import { Text } from "react-native";
import { FieldRow, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { headOf } from "@/timeline/text/cutText";

/** UTF-16 units; the rules for names count characters, and say so to the user. */
const LONGEST_INPUT = 64;

type NameFieldProps = { value: string; onChange: (name: string) => void };

/** The user's own name for a subscription account. */
export function NameField({ value, onChange }: NameFieldProps) {
  const { t } = useT();
  return (
    <FieldRow
      label={t("Name")}
      value={value}
      onChangeText={(text) => onChange(headOf(text, LONGEST_INPUT))}
    />
  );
}

/** Below the field: what is wrong with the name, a text for `t`, or else the note. */
export function NameFooter({ error, children }: { error: string; children: string }) {
  const { t } = useT();
  const { color } = useTheme();
  return error ? <Text style={{ color: color.dangerText }}>{t(error)}</Text> : children;
}
