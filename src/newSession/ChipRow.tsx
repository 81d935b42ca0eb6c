import { type ReactNode, useRef } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { StagedChip } from "@/common/files/StagedChip";
import { useMetrics, useShellSpec } from "@/design";
import type { StagedAttachment } from "@/services/pickedFile";

export type ChipRowProps = {
  /** The chips before those of the files. */
  children: ReactNode;
  files: readonly StagedAttachment[];
  onRemove: (id: string) => void;
};

/** Scrolls sideways, and by itself to a file that was just attached. */
export function ChipRow({ children, files, onRemove }: ChipRowProps) {
  const { pageX } = useMetrics();
  const { chipGap } = useShellSpec().compose;
  const row = useRef<ScrollView>(null);
  const filesSeen = useRef(0);
  return (
    <ScrollView
      ref={row}
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="always"
      onContentSizeChange={() => {
        if (files.length > filesSeen.current) row.current?.scrollToEnd();
        filesSeen.current = files.length;
      }}
      style={styles.row}
      contentContainerStyle={[styles.chips, { gap: chipGap, paddingHorizontal: pageX }]}
    >
      {children}
      {files.map((file) => (
        <StagedChip key={file.id} file={file} onRemove={onRemove} />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { flexGrow: 0, flexShrink: 0 },
  chips: { paddingVertical: 12 },
});
