import type { Ref } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useOpenOutside } from "@/common/load/useOpenOutside";
import {
  boxStyle,
  Icon,
  Pressable,
  pick,
  rippleOf,
  SplitLine,
  textStyle,
  touchSlop,
  useLettersWidth,
  useSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import type { RowAttachment } from "@/timeline/rows/displayRow";
import { useLightbox } from "../lightbox/LightboxHost";
import { pressedBg } from "../parts/pressedBg";
import { useAttachmentUrl } from "./useAttachmentUrl";

export type AttachmentChipsProps = {
  attachments: readonly RowAttachment[] | undefined;
  /** Who sent them. */
  side?: "user" | "agent";
  /** Of the first one. */
  ref?: Ref<View>;
};

/** The files that a message came with. */
export function AttachmentChips({ attachments = [], side = "user", ref }: AttachmentChipsProps) {
  const { t } = useT();
  const urlOf = useAttachmentUrl();
  const { run: download } = useOpenOutside(urlOf, {
    failed: t("Couldn’t open the attachment. Try again."),
  });
  const showImages = useLightbox();
  if (attachments.length === 0) return null;

  const open = (attachment: RowAttachment) => {
    const pictures = attachments.filter(({ kind }) => kind === "image");
    if (pictures.includes(attachment)) {
      showImages(
        pictures.map((one) => ({ key: one.id, label: one.name, resolve: () => urlOf(one) })),
        pictures.indexOf(attachment),
      );
    } else download(attachment);
  };
  return (
    <View style={[styles.chips, side === "user" && styles.sent]}>
      {attachments.map((attachment, at) => (
        <Chip
          key={attachment.id}
          ref={at === 0 ? ref : undefined}
          attachment={attachment}
          onPress={() => open(attachment)}
        />
      ))}
    </View>
  );
}

type ChipProps = { attachment: RowAttachment; onPress: () => void; ref?: Ref<View> };

function Chip({ attachment, onPress, ref }: ChipProps) {
  const theme = useTheme();
  const { t } = useT();
  const { root, parts } = pick(useSpec("chat-extras"), "attachment");
  const { id, kind, name } = attachment;
  const text = textStyle(root.text, theme);
  const maxWidth = useLettersWidth(200);
  return (
    <Pressable
      ref={ref}
      role="button"
      onPress={onPress}
      ripple={rippleOf(theme)}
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
      <View style={[styles.words, { maxWidth }]}>
        <SplitLine
          near
          start={
            <Text numberOfLines={1} style={text}>
              {name || id}
            </Text>
          }
        >
          <Text numberOfLines={1} style={text}>{`\u00a0· ${t("Download")}`}</Text>
        </SplitLine>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: "row", flexWrap: "wrap", gap: 8 },
  sent: { justifyContent: "flex-end", marginBottom: 8 },
  chip: { flexDirection: "row", alignItems: "center", maxWidth: "100%" },
  words: { flexDirection: "row", flexShrink: 1 },
});
