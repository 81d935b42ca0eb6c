import { type ReactNode, useContext } from "react";
import { StyleSheet, View } from "react-native";
import { useCopy } from "@/common/views/useCopy";
import { boxStyle, OpeningCtx, pick, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import type { UserRow } from "@/timeline/rows/displayRow";
import { InlineIconButton } from "../../parts/InlineIconButton";
import { useEdit } from "../messageEdit";

type Props = {
  row: UserRow;
  /** Shows Copy and Edit; without it there is only the button that folds the text. */
  revealed: boolean;
  onHide: () => void;
  foldButton: ReactNode;
};

/** What can be done with a message of one's own. */
export function MsgActs({ row, revealed, onHide, foldButton }: Props) {
  const theme = useTheme();
  const { t } = useT();
  const edit = useEdit();
  const open = useContext(OpeningCtx);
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
      {foldButton}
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
          onPress={() =>
            open(() => {
              edit.start(row.key);
              onHide();
            })
          }
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: "row", alignItems: "center" },
});
