/*
 * Draws the microphone button and leaves every press to `onPress`; `dictates` changes just the
 * label, so that it says whether speech will become text or a recording.
 */
import { Icon, IconButton, useTheme } from "@/design";
import { useT } from "@/i18n/useT";

export type MicButtonProps = { dictates: boolean; disabled: boolean; onPress: () => void };

export function MicButton({ dictates, disabled, onPress }: MicButtonProps) {
  const { color } = useTheme();
  const { t } = useT();
  return (
    <IconButton
      label={t(dictates ? "Voice input" : "Start recording")}
      icon={
        <Icon name="mic" size={22} color={disabled ? color.textQuaternary : color.textSecondary} />
      }
      disabled={disabled}
      onPress={onPress}
    />
  );
}
