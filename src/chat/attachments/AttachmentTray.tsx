import { ScrollView, StyleSheet } from "react-native";
import { useStore } from "zustand";
import { KeepAwake } from "@/common/views/KeepAwake";
import { keepFocus } from "@/common/views/keepFocus";
import { useFollowedEnd } from "@/common/views/useFollowedEnd";
import { boxStyle, pick, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { AttachmentTile } from "./AttachmentTile";
import type { AttachmentList } from "./attachmentList";
import type { PendingAttachment } from "./pendingAttachment";

/** The message's attachments in a strip above the input. */
export function AttachmentTray({ list }: { list: AttachmentList }) {
  const tiles = useStore(list.store);
  return tiles.length > 0 ? <Strip list={list} tiles={tiles} /> : null;
}

function Strip({ list, tiles }: { list: AttachmentList; tiles: readonly PendingAttachment[] }) {
  const theme = useTheme();
  const { t } = useT();
  const { root } = pick(useSpec("attachment-tray"));
  // A new tile is kept in sight while its caption changes its width.
  const followedEnd = useFollowedEnd(tiles.length, true);
  return (
    <ScrollView
      {...followedEnd}
      horizontal
      role="list"
      aria-label={t("Attachments")}
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="always"
      style={[styles.strip, boxStyle({ margin: root.margin }, theme, { margin: true })]}
      contentContainerStyle={boxStyle(root, theme)}
      {...keepFocus}
    >
      {tiles.map((tile) => (
        <AttachmentTile
          key={tile.id}
          tile={tile}
          onRetry={() => list.retry(tile.id)}
          onRemove={() => list.remove(tile.id)}
        />
      ))}
      {tiles.some(({ status }) => status === "uploading") ? <KeepAwake /> : null}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ strip: { flexGrow: 0, flexShrink: 0 } });
