import { Chip, Icon, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import type { StagedAttachment } from "@/services/pickedFile";
import { fileMark } from "./fileMark";
import { shortName } from "./fileNames";

type Props = { file: StagedAttachment; onRemove: (id: string) => void };

/** A staged file; a press takes it off the message. */
export function StagedChip({ file, onRemove }: Props) {
  const { color } = useTheme();
  const { tf } = useT();
  return (
    <Chip
      label={shortName(file.name)}
      accessibilityLabel={tf("Remove {name}", { name: file.name })}
      icon={<Icon name={fileMark(file)} size={16} color={color.textSecondary} />}
      trailing={<Icon name="close" size={16} color={color.textSecondary} />}
      onPress={() => onRemove(file.id)}
    />
  );
}
