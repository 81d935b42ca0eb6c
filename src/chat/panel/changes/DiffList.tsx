import { type ReactElement, useState } from "react";
import { FlatList } from "react-native";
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

  if (!files) {
    if (load.loading) return <StateView state="loading" />;
    if (load.error === undefined) return null;
    const error = chatErrorText(load.error, translator);
    return <StateView state="error" icon error={error} onRetry={load.onRetry} />;
  }
  return (
    <FlatList
      data={diffRows(files, open)}
      keyExtractor={keyOf}
      nestedScrollEnabled
      initialNumToRender={30}
      windowSize={9}
      contentContainerStyle={{ paddingBottom }}
      ListHeaderComponent={header}
      ListEmptyComponent={<PanelEmpty>{translator.t("No changes yet")}</PanelEmpty>}
      renderItem={({ item, index }) =>
        item.kind === "file" ? (
          <DiffFileHead
            file={item.file}
            open={item.open}
            first={index === 0}
            variant={variant}
            onToggle={toggle}
          />
        ) : (
          <DiffLine row={item} variant={variant} />
        )
      }
    />
  );
}
