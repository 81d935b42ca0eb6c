import { type ReactElement, useEffect, useRef, useState } from "react";
import { type FlatList, StyleSheet, View } from "react-native";
import { LongList } from "@/common/views/LongList";
import { useListBottom } from "@/common/views/useListBottom";
import { StateView } from "@/design";
import { useT } from "@/i18n/useT";
import { chatErrorText } from "../../session/chatErrorText";
import { PanelEmpty } from "../panelParts";
import { DiffFileHead } from "./DiffFileHead";
import { DiffLine, type DiffVariant } from "./DiffLine";
import { type DiffRow, diffRows, type SessionDiffFile } from "./diffRows";

type Props = {
  files: readonly SessionDiffFile[] | undefined;
  /** The file that is open at first. */
  focus?: string;
  header?: ReactElement;
  loading: boolean;
  error: unknown;
  onRetry: () => void;
  variant?: DiffVariant;
};

/** Rows that are drawn at first. */
const FIRST_ROWS = 30;

const keyOf = ({ key }: DiffRow) => key;

export function DiffList({ files, focus, header, variant = "sheet", ...load }: Props) {
  const translator = useT();
  const paddingBottom = useListBottom(24);
  const [open, setOpen] = useState<ReadonlySet<string>>(() => new Set(focus ? [focus] : []));
  const toggle = (path: string) =>
    setOpen((paths) => {
      const next = new Set(paths);
      if (!next.delete(path)) next.add(path);
      return next;
    });

  const { frame, list, row } = useScrolledTo(files !== undefined);
  const focusAt = files?.findIndex(({ path }) => path === focus) ?? -1;

  if (!files) {
    if (load.loading) return <StateView state="loading" />;
    if (load.error === undefined) return null;
    const error = chatErrorText(load.error, translator);
    return <StateView state="error" icon error={error} onRetry={load.onRetry} />;
  }
  return (
    <View ref={frame} collapsable={false} style={styles.fill}>
      <LongList
        ref={list}
        data={diffRows(files, open)}
        keyExtractor={keyOf}
        nestedScrollEnabled
        // At first only that file is open, so all before it are single rows.
        initialNumToRender={FIRST_ROWS + Math.max(0, focusAt)}
        windowSize={9}
        contentContainerStyle={{ paddingBottom }}
        ListHeaderComponent={header}
        ListEmptyComponent={<PanelEmpty>{translator.t("No changes yet")}</PanelEmpty>}
        renderItem={({ item, index }) => {
          if (item.kind !== "file") return <DiffLine row={item} variant={variant} />;
          const head = (
            <DiffFileHead
              file={item.file}
              open={item.open}
              first={index === 0}
              variant={variant}
              onToggle={toggle}
            />
          );
          const isSought = focusAt > 0 && item.file === files[focusAt];
          if (!isSought) return head;
          return (
            <View ref={row} collapsable={false}>
              {head}
            </View>
          );
        }}
      />
    </View>
  );
}

/** Takes a list to one of its first rows as soon as it is `ready`: many others may stand above it. */
function useScrolledTo(ready: boolean) {
  const frame = useRef<View>(null);
  const list = useRef<FlatList<DiffRow>>(null);
  const row = useRef<View>(null);
  useEffect(() => {
    if (!ready || !frame.current) return;
    // Not by where both stand in the window: the sheet may still be on its way up.
    row.current?.measureLayout(frame.current, (_x, y) => {
      list.current?.scrollToOffset({ offset: y, animated: false });
    });
  }, [ready]);
  return { frame, list, row };
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
