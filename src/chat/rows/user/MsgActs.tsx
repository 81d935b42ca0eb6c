import { StyleSheet, Text, View } from "react-native";
import {
  boxStyle,
  Pressable,
  pick,
  pressRipple,
  textStyle,
  touchSlop,
  useSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import type { UserRow } from "@/timeline/rows/displayRow";
import { InlineIconButton } from "../../parts/InlineIconButton";
import { pressedBg } from "../../parts/pressedBg";
import { useEdit } from "../messageEdit";
import { useCopy } from "../useCopy";

type Props = {
  row: UserRow;
  /** Shows Copy and Edit; without it there is only the control that folds the text. */
  revealed: boolean;
  onHide: () => void;
  /** Absent for a text that isn't long. */
  unfolded: boolean | undefined;
  onFold: () => void;
};

/** What can be done with a message of one's own. */
export function MsgActs({ row, revealed, onHide, unfolded, onFold }: Props) {
  const theme = useTheme();
  const { t } = useT();
  const edit = useEdit();
  const { copy } = useCopy();
  const { acts, button, icon } = pick(useSpec("user-message"), "actions").parts;
  const look = {
    size: button?.w,
    height: button?.h,
    iconSize: icon?.icon?.size,
    color: theme.color.textTertiary,
  };
  return (
    <View style={[styles.line, boxStyle(acts, theme, { margin: true }), { minHeight: acts?.h }]}>
      {unfolded === undefined ? null : (
        <MsgTextButton
          label={unfolded ? t("Show less") : t("Show more")}
          expanded={unfolded}
          onPress={onFold}
        />
      )}
      {revealed ? (
        <InlineIconButton
          {...look}
          icon="copy"
          label={t("Copy")}
          onPress={() => copy(row.text, t("Copied full message"))}
        />
      ) : null}
      {revealed && edit.canEdit && row.seq !== undefined ? (
        <InlineIconButton
          {...look}
          icon="pencil"
          label={t("Edit")}
          onPress={() => {
            edit.start(row.key);
            onHide();
          }}
        />
      ) : null}
    </View>
  );
}

type MsgTextButtonProps = { label: string; expanded: boolean; onPress: () => void };

function MsgTextButton({ label, expanded, onPress }: MsgTextButtonProps) {
  const theme = useTheme();
  const { button } = pick(useSpec("user-message"), "more").parts;
  return (
    <Pressable
      role="button"
      aria-expanded={expanded}
      onPress={onPress}
      ripple={pressRipple(theme)}
      hitSlop={touchSlop(theme, { h: button?.h })}
      style={({ pressed }) => [
        styles.button,
        boxStyle(button, theme, { size: "h" }),
        pressedBg(theme, pressed),
      ]}
    >
      <Text style={textStyle(button?.text, theme)}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: "row", alignItems: "center" },
  button: { justifyContent: "center" },
});
