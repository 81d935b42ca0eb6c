import { memo, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useAction } from "@/common/load/useAction";
import {
  boxStyle,
  ContextMenu,
  type ContextMenuItem,
  Icon,
  pick,
  useMeasureInWindow,
  useSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { InlineIconButton } from "../../parts/InlineIconButton";
import { chatErrorText } from "../../session/chatErrorText";
import type { QueuedRowProps } from "../rowProps";
import { CapText, TailCaption } from "./TailCaption";
import { UnsentBubble } from "./UnsentBubble";

const TITLE_CHARS = 60;

/** A message that waits in the session's queue. */
export const QueuedRow = memo(function QueuedRow({ msg, actions }: QueuedRowProps) {
  const theme = useTheme();
  const { t } = useT();
  const row = useRef<View>(null);
  const measureInWindow = useMeasureInWindow();
  /** The row's lower edge while the menu is open. */
  const [menuY, setMenuY] = useState<number>();
  const { item, captionIcon, menu } = pick(useSpec("queued")).parts;
  const { clientMsgId, text, timer, state } = msg;
  const { steer, sideChat } = actions;
  const { textTertiary } = theme.color;
  // On a slow line the row outlasts the press, and a second one would find the message gone.
  const { run } = useAction((act: () => Promise<unknown>) => act(), { failed: chatErrorText });
  const radius = typeof menu?.radius === "number" ? menu.radius : 0;

  const items: ContextMenuItem[] = [
    { label: t("Edit"), icon: "pencil", onPress: () => run(() => actions.edit(msg)) },
    {
      label: t("Remove"),
      icon: "trash",
      danger: true,
      onPress: () => run(() => actions.remove(clientMsgId)),
    },
  ];
  if (sideChat && !msg.attachments?.length) {
    const toSideChat = () => run(() => sideChat(msg));
    items.splice(1, 0, { label: t("Move to side chat"), icon: "bubble", onPress: toSideChat });
  }
  if (steer) {
    const sendNow = () => run(() => steer(clientMsgId));
    items.unshift({ label: t("Send now"), icon: "steer", onPress: sendNow });
  }
  const openMenu = () =>
    measureInWindow(row.current, (_x, y, _width, height) => setMenuY(y + height));
  return (
    <View
      ref={row}
      style={[
        styles.side,
        boxStyle({ margin: item?.margin }, theme, { margin: true }),
        { maxWidth: item?.maxWidth },
      ]}
    >
      <UnsentBubble dim text={text} />
      <TailCaption>
        <Icon
          name={timer ? "clock-fill" : "clock"}
          size={captionIcon?.icon?.size}
          color={textTertiary}
        />
        <CapText>{state === "paused" ? t("Queue paused") : t("Queued")}</CapText>
        <View style={boxStyle({ margin: menu?.margin }, theme, { margin: true })}>
          <InlineIconButton
            icon="ellipsis"
            label={t("Queued message")}
            onPress={openMenu}
            size={menu?.h}
            radius={Math.min(radius, (menu?.h ?? 0) / 2)}
            iconSize={16}
            color={textTertiary}
          />
        </View>
      </TailCaption>
      <ContextMenu
        visible={menuY !== undefined}
        anchorY={menuY}
        alignEnd
        title={text?.slice(0, TITLE_CHARS) || undefined}
        items={items}
        onClose={() => setMenuY(undefined)}
      />
    </View>
  );
});

const styles = StyleSheet.create({ side: { alignSelf: "flex-end", alignItems: "flex-end" } });
