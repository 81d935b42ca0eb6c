import { useEffect, useState } from "react";
import { Image, StyleSheet, Text, View } from "react-native";
import { fileMark } from "@/common/files/fileMark";
import { kindOf } from "@/common/files/limits";
import {
  boxStyle,
  Icon,
  Pressable,
  pick,
  rippleOf,
  roundRipple,
  showToast,
  textStyle,
  touchSlop,
  useSpec,
  useTheme,
} from "@/design";
import type { Translator } from "@/i18n/translator";
import { useT } from "@/i18n/useT";
import { untilThere } from "@/services/platform/files/arrivals";
import { isRetryable, type PendingAttachment } from "./pendingAttachment";

type Props = { tile: PendingAttachment; onRetry: () => void; onRemove: () => void };

export function AttachmentTile({ tile, onRetry, onRemove }: Props) {
  const theme = useTheme();
  const translator = useT();
  const { tf } = translator;
  const { file, status } = tile;
  const { name } = file;
  const failed = status === "failed";
  const isThere = useIsThere(file.uri);
  const retries = isRetryable(tile);
  const caption = captionOf(tile, translator);
  const { parts } = pick(useSpec("attachment-tray"), failed ? "failed" : "default");
  const failureMark = retries ? "refresh" : "warn";
  return (
    <View
      role="listitem"
      style={[styles.tile, boxStyle(parts.tile, theme), { maxWidth: parts.tile?.maxWidth }]}
    >
      <Pressable
        role="button"
        aria-label={failed ? tf("Retry {name}", { name }) : name}
        accessibilityHint={caption}
        aria-busy={status === "uploading"}
        disabled={!failed}
        onPress={retries ? onRetry : () => showToast(caption)}
        ripple={rippleOf(theme)}
        style={[styles.body, boxStyle(parts.body, theme)]}
      >
        <View style={[styles.thumb, boxStyle(parts.thumb, theme, { size: true })]}>
          {!failed && isThere && kindOf(file) === "image" ? (
            <Image source={{ uri: file.uri }} resizeMode="cover" style={StyleSheet.absoluteFill} />
          ) : (
            <Icon
              name={failed ? failureMark : fileMark(file)}
              size={parts.thumb?.icon?.size}
              color={theme.resolve(parts.thumb?.icon?.color)}
            />
          )}
        </View>
        <View style={styles.words}>
          <Text numberOfLines={1} style={textStyle(parts.name?.text, theme)}>
            {name}
          </Text>
          <Text numberOfLines={1} style={textStyle(parts.caption?.text, theme)}>
            {caption}
          </Text>
        </View>
      </Pressable>
      <Pressable
        role="button"
        aria-label={tf("Remove {name}", { name })}
        onPress={onRemove}
        hitSlop={touchSlop(theme, parts.remove ?? {})}
        ripple={roundRipple(theme, parts.remove?.w)}
        style={[styles.remove, boxStyle(parts.remove, theme, { size: true })]}
      >
        <Icon
          name="close"
          size={parts.remove?.icon?.size}
          color={theme.resolve(parts.remove?.icon?.color)}
        />
      </Pressable>
    </View>
  );
}

/** Whether there is a file to show: a picked document may still be on its way to the app. */
function useIsThere(uri: string): boolean {
  const [isThere, setIsThere] = useState(false);
  useEffect(() => {
    untilThere(uri).then(
      () => setIsThere(uri !== ""),
      () => {},
    );
  }, [uri]);
  return isThere;
}

function captionOf(tile: PendingAttachment, { t, tf }: Translator): string {
  const { status, progress = 1, error } = tile;
  if (status === "ready") return t("Ready");
  if (status === "failed") {
    return isRetryable(tile) ? t("Failed · tap to retry") : t(error ?? "Upload failed");
  }
  return progress < 1
    ? tf("Uploading {pct}%", { pct: Math.round(progress * 100) })
    : t("Uploading");
}

const styles = StyleSheet.create({
  tile: { flexDirection: "row", alignItems: "center" },
  body: { flexDirection: "row", alignItems: "center", flexShrink: 1, overflow: "hidden" },
  thumb: { alignItems: "center", justifyContent: "center", overflow: "hidden" },
  words: { flexShrink: 1 },
  remove: { alignItems: "center", justifyContent: "center" },
});
