import { memo } from "react";
import { Text } from "react-native";
import type { ProjectFileEntry } from "@/core/contract/project";
import { Icon, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { MonoPath } from "../MonoPath";
import { PanelItem } from "../panelParts";

type Props = { entry: ProjectFileEntry; onOpen: (entry: ProjectFileEntry) => void };

export const FileRow = memo(function FileRow({ entry, onOpen }: Props) {
  const { name, type, size } = entry;
  const { tf } = useT();
  const { color, fonts } = useTheme();
  const isSized = type === "file" && size !== undefined;
  return (
    <PanelItem
      label={name}
      leading={
        <Icon name={type === "dir" ? "folder" : "doc"} size={20} color={color.textSecondary} />
      }
      title={<MonoPath path={name} />}
      trailing={
        isSized ? (
          <Text style={{ color: color.textTertiary, fontFamily: fonts.mono, fontSize: 12 }}>
            {tf("{n} KB", { n: Math.max(1, Math.round(size / 1024)) })}
          </Text>
        ) : null
      }
      onPress={() => onOpen(entry)}
    />
  );
});
