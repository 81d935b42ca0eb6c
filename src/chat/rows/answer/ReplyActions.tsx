import { type ReactNode, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useCopy } from "@/common/views/useCopy";
import { boxStyle, ContextMenu, pick, useMeasureInWindow, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { InlineIconButton } from "../../parts/InlineIconButton";
import { useChatActions } from "../chatActions";

export type ReplyActionsProps = {
  getText: () => string;
  /** The event to fork at or to report. */
  forkSeq?: number;
  children?: ReactNode;
};

/** What can be done with an answer. */
export function ReplyActions({ getText, forkSeq, children }: ReplyActionsProps) {
  const theme = useTheme();
  const { t } = useT();
  const { fork, report } = useChatActions();
  const { copied, copy } = useCopy();
  const bar = useRef<View>(null);
  const measureInWindow = useMeasureInWindow();
  /** The lower edge of the bar while the menu is open. */
  const [menuY, setMenuY] = useState<number>();
  const { root } = pick(useSpec("reply-actions"));
  const openMenu = () =>
    measureInWindow(bar.current, (_x, y, _width, height) => setMenuY(y + height));
  return (
    <View
      ref={bar}
      role="toolbar"
      aria-label={t("Response actions")}
      style={[styles.bar, boxStyle(root, theme, { margin: true })]}
    >
      <InlineIconButton
        icon={copied ? "check" : "copy"}
        ok={copied}
        label={t("Copy")}
        hitSlop={{ ...ABOVE_AND_BELOW, left: 12 }}
        onPress={() => copy(getText(), t("Copied"))}
      />
      {forkSeq === undefined ? null : (
        <InlineIconButton
          icon="branch"
          label={t("Fork from here")}
          hitSlop={{ ...ABOVE_AND_BELOW, right: 12 }}
          onPress={() => fork(forkSeq)}
        />
      )}
      {children}
      {forkSeq !== undefined ? (
        <>
          <InlineIconButton icon="ellipsis" label={t("More")} onPress={openMenu} />
          <ContextMenu
            visible={menuY !== undefined}
            anchorY={menuY}
            onClose={() => setMenuY(undefined)}
            items={[
              {
                label: t("Report this response"),
                icon: "warn",
                onPress: () => report(forkSeq),
              },
            ]}
          />
        </>
      ) : null}
    </View>
  );
}

/** The buttons touch, so each has its width for a finger from its free side. */
const ABOVE_AND_BELOW = { top: 6, bottom: 6 };

const styles = StyleSheet.create({ bar: { flexDirection: "row", flexWrap: "wrap" } });
