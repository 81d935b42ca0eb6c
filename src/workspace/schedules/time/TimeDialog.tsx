import { useRef, useState } from "react";
import { StyleSheet, Text, type TextInput, View } from "react-native";
import { announce, FieldDialog, Input, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { twoDigits } from "@/timeline/notices/clock";
import type { TimeRequest } from "./timeRequest";

type TimeDialogProps = { request: TimeRequest; onAnswer: (time: string | undefined) => void };

const isPart = (text: string, most: number) => /^\d{1,2}$/.test(text) && Number(text) <= most;

/** Hour and minute, typed. */
export function TimeDialog({ request, onAnswer }: TimeDialogProps) {
  const { color, type } = useTheme();
  const { t } = useT();
  const [startHour = "", startMinute = ""] = request.time.split(":");
  const [hour, setHour] = useState(startHour);
  const [minute, setMinute] = useState(startMinute);
  const hourField = useRef<TextInput>(null);
  const minuteField = useRef<TextInput>(null);
  const hourFits = isPart(hour, 23);
  const minuteFits = isPart(minute, 59);

  const dismiss = () => onAnswer(undefined);
  const correct = (field: TextInput | null, why: string) => {
    field?.focus();
    // An iPhone doesn't say that a field is invalid.
    announce(why);
  };
  const confirm = () => {
    if (!hourFits) correct(hourField.current, t("Enter an hour from 0 to 23"));
    else if (!minuteFits) correct(minuteField.current, t("Enter a minute from 0 to 59"));
    else onAnswer(`${twoDigits(Number(hour))}:${twoDigits(Number(minute))}`);
  };
  return (
    <FieldDialog
      title={request.title}
      onClose={dismiss}
      onShow={() => hourField.current?.focus()}
      actions={[
        { label: t("Cancel"), onPress: dismiss },
        { label: t("OK"), onPress: confirm },
      ]}
    >
      <View style={styles.time}>
        <TimeField
          ref={hourField}
          label={t("Hour")}
          value={hour}
          fits={hourFits}
          onChange={setHour}
          onSubmit={confirm}
        />
        <Text style={[type.navTitle, styles.colon, { color: color.textSecondary }]}>:</Text>
        <TimeField
          ref={minuteField}
          label={t("Minute")}
          value={minute}
          fits={minuteFits}
          onChange={setMinute}
          onSubmit={confirm}
        />
      </View>
    </FieldDialog>
  );
}

type TimeFieldProps = {
  ref: React.Ref<TextInput>;
  label: string;
  value: string;
  fits: boolean;
  onChange: (text: string) => void;
  onSubmit: () => void;
};

function TimeField({ ref, label, value, fits, onChange, onSubmit }: TimeFieldProps) {
  const { color, type } = useTheme();
  const [focused, setFocused] = useState(false);
  const borderColor = fits ? (focused ? color.accent : color.borderStrong) : color.dangerText;
  return (
    <View style={styles.field}>
      <Input
        ref={ref}
        aria-label={label}
        aria-invalid={!fits}
        inputMode="numeric"
        maxLength={2}
        selectTextOnFocus
        value={value}
        onChangeText={(text) => onChange(text.replace(/\D/g, ""))}
        onSubmitEditing={onSubmit}
        submitBehavior="submit"
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        style={[styles.digits, { borderColor, color: color.textPrimary }]}
      />
      <Text
        aria-hidden
        style={[type.caption, { color: fits ? color.textTertiary : color.dangerText }]}
      >
        {label}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  time: { flexDirection: "row", justifyContent: "center", gap: 12, marginTop: 20, marginBottom: 4 },
  // The colon stands beside the digits, not beside field and caption.
  colon: { fontSize: 32, lineHeight: 64 },
  field: { alignItems: "center", gap: 6 },
  digits: {
    width: 84,
    height: 64,
    borderWidth: 2,
    borderRadius: 12,
    fontSize: 32,
    textAlign: "center",
    fontVariant: ["tabular-nums"],
  },
});
