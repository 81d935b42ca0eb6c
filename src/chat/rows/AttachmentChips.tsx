import { StyleSheet, Text, View } from "react-native";
import {
  boxStyle,
  Icon,
  Pressable,
  pick,
  pressRipple,
  showToast,
  textStyle,
  touchSlop,
  useSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import type { RowAttachment } from "@/timeline/rows/displayRow";
import { useChatActions } from "../list/chatActions";
import { pressedBg } from "./parts/pressedBg";

/** The files that a message came with. */
export function AttachmentChips({
  attachments = [],
}: {
  attachments: readonly RowAttachment[] | undefined;
}) {
  if (attachments.length === 0) return null;
  return (
    <View style={styles.chips}>
      {attachments.map((attachment) => (
        <Chip key={attachment.id} attachment={attachment} />
      ))}
    </View>
  );
}

function Chip({ attachment }: { attachment: RowAttachment }) {
  const theme = useTheme();
  const { t } = useT();
  const { api, platform } = useServices();
  const { sessionId } = useChatActions();
  const { root, parts } = pick(useSpec("chat-extras"), "attachment");
  const { id, kind, name } = attachment;

  async function open() {
    try {
      const { url } = await api.call<{ url?: string }>("session.GetAttachmentURL", {
        session_id: sessionId,
        attachment_id: id,
      });
      platform.openExternal(url);
    } catch {
      showToast(t("Couldn’t open the attachment. Try again."));
    }
  }
  const text = textStyle(root.text, theme);
  return (
    <Pressable
      role="button"
      onPress={open}
      ripple={pressRipple(theme)}
      hitSlop={touchSlop(theme, { h: root.h })}
      style={({ pressed }) => [
        styles.chip,
        boxStyle(root, theme, { size: "h" }),
        pressedBg(theme, pressed),
      ]}
    >
      <Icon
        name={kind === "image" ? "photo" : "doc"}
        size={parts.icon?.icon?.size}
        color={theme.color.textSecondary}
      />
      <View style={styles.words}>
        <Text numberOfLines={1} style={[styles.name, text]}>
          {name || id}
        </Text>
        <Text numberOfLines={1} style={[styles.rest, text]}>{`\u00a0· ${t("Download")}`}</Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  chips: {
    flexDirection: "row",
    flexWrap: "wrap",
    justifyContent: "flex-end",
    gap: 8,
    marginBottom: 8,
  },
  chip: { flexDirection: "row", alignItems: "center", maxWidth: "100%" },
  words: { flexDirection: "row", flexShrink: 1, maxWidth: 200 },
  name: { flexShrink: 1 },
  rest: { flexShrink: 0 },
});
