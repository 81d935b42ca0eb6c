import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { DiffStat, Icon, picture, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { isOverwritten } from "@/timeline/text/changedFiles";
import { PressRow } from "../../parts/PressRow";
import { MonoPath } from "../MonoPath";
import { usePanelGutter } from "../panelParts";
import type { DiffVariant } from "./DiffLine";
import type { SessionDiffFile } from "./diffRows";

type Props = {
  file: SessionDiffFile;
  open: boolean;
  /** The first in its list. */
  first: boolean;
  variant: DiffVariant;
  onToggle: (path: string) => void;
};

export const DiffFileHead = memo(function DiffFileHead(props: Props) {
  const { file, open, first, variant, onToggle } = props;
  const { t } = useT();
  const { color } = useTheme();
  const paddingHorizontal = usePanelGutter();
  const inPanel = variant === "panel";
  const line = { borderColor: color.separator };
  return (
    <PressRow
      expanded={open}
      onPress={() => onToggle(file.path)}
      style={[
        styles.head,
        { paddingHorizontal },
        inPanel ? [styles.lineBelow, line] : first ? null : [styles.lineAbove, line],
      ]}
    >
      {inPanel ? (
        <Icon name="doc" size={18} color={color.textSecondary} />
      ) : (
        <View style={open && styles.turned}>
          <Icon name="chevron" size={12} color={color.textTertiary} />
        </View>
      )}
      <MonoPath path={file.path} size={13} />
      {isOverwritten(file) ? (
        <View {...picture(t("Overwritten since"))}>
          <Icon name="warn" size={16} color={color.warningText} />
        </View>
      ) : null}
      <DiffStat add={file.add} del={file.del} />
    </PressRow>
  );
});

const styles = StyleSheet.create({
  head: { minHeight: 52, gap: 12, borderRadius: 0 },
  lineAbove: { borderTopWidth: StyleSheet.hairlineWidth },
  lineBelow: { borderBottomWidth: StyleSheet.hairlineWidth },
  turned: { transform: [{ rotate: "90deg" }] },
});
