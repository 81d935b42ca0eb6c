import { memo } from "react";
import { StyleSheet, Text, View } from "react-native";
import { boxStyle, pick, textStyle, useSpec, useTheme } from "@/design";
import type { RowAttachment } from "@/timeline/rows/displayRow";
import { useLightbox } from "../../lightbox/LightboxHost";
import { AttachmentChips } from "../AttachmentChips";
import type { MediaRowViewProps } from "../rowProps";
import { MediaThumb } from "./MediaThumb";
import { useMediaImages } from "./useMediaImages";

const COLUMNS = [0, 1, 2];

/** The pictures that the agent shows, and the files that it hands over. */
export const MediaRowView = memo(function MediaRowView({ row }: MediaRowViewProps) {
  const theme = useTheme();
  const { root } = pick(useSpec("chat-extras"), "shots");
  const { text } = pick(useSpec("run-narration")).parts;
  return (
    <View style={boxStyle(root, theme, { margin: true })}>
      {row.images.length > 0 ? <MediaShots pictures={row.images} /> : null}
      {row.caption ? <Text style={textStyle(text?.text, theme)}>{row.caption}</Text> : null}
      <AttachmentChips attachments={row.files} side="agent" />
    </View>
  );
});

function MediaShots({ pictures }: { pictures: readonly RowAttachment[] }) {
  const theme = useTheme();
  const { root } = pick(useSpec("chat-extras"), "shots");
  const images = useMediaImages(pictures);
  const showImages = useLightbox();
  const lineStarts = images.map((_image, at) => at).filter((at) => at % COLUMNS.length === 0);
  return lineStarts.map((start) => (
    <View key={start} style={[styles.line, boxStyle({ gap: root.gap }, theme)]}>
      {COLUMNS.map((column) => {
        const image = images[start + column];
        return (
          <View key={column} style={styles.cell}>
            {image ? (
              <MediaThumb
                key={image.key}
                image={image}
                onPress={() => showImages(images, start + column)}
              />
            ) : null}
          </View>
        );
      })}
    </View>
  ));
}

const styles = StyleSheet.create({
  line: { flexDirection: "row" },
  cell: { flex: 1 },
});
