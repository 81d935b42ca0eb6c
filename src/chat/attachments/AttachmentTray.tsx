import { useRef } from "react";
import { type NativeScrollEvent, ScrollView, StyleSheet } from "react-native";
import { useStore } from "zustand";
import { keepFocus } from "@/common/views/keepFocus";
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
  const strip = useRef<ScrollView>(null);
  const seen = useRef({ tiles: 0, offset: 0, follows: true });

  // A new tile is kept in sight while its caption changes its width, until the user scrolls back.
  const followEnd = () => {
    if (tiles.length > seen.current.tiles) seen.current.follows = true;
    seen.current.tiles = tiles.length;
    if (seen.current.follows) strip.current?.scrollToEnd();
  };
  const noteScroll = ({ contentOffset, contentSize, layoutMeasurement }: NativeScrollEvent) => {
    const hidden = contentSize.width - layoutMeasurement.width - contentOffset.x;
    if (contentOffset.x < seen.current.offset && hidden > 1) seen.current.follows = false;
    seen.current.offset = contentOffset.x;
  };
  return (
    <ScrollView
      ref={strip}
      horizontal
      role="list"
      aria-label={t("Attachments")}
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="always"
      onContentSizeChange={followEnd}
      onScroll={({ nativeEvent }) => noteScroll(nativeEvent)}
      scrollEventThrottle={50}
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
    </ScrollView>
  );
}

const styles = StyleSheet.create({ strip: { flexGrow: 0 } });
