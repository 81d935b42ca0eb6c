import { Icon, type IconName, PlusMark, pick, Row, useSpec, useTheme } from "@/design";
import type { SourceItem } from "../modelSources";

type SourceLogoProps = { kind: SourceItem["kind"] | "add"; mark?: IconName };

/** At the start of a row: what pays for models. */
export function SourceLogo({ kind, mark }: SourceLogoProps) {
  const { color } = useTheme();
  const { icon } = pick(useSpec("list-row")).parts;
  if (kind === "plus") return <PlusMark size={Math.round((icon?.w ?? 22) * 1.18)} />;
  if (kind === "add") return <Icon name="plus" size={18} color={color.accentText} />;
  if (mark) return <Icon name={mark} size={22} color={color.textPrimary} />;
  const glyph = kind === "subscription" ? "sparkles" : "key";
  return <Icon name={glyph} size={18} color={color.textPrimary} />;
}

type AddRowProps = {
  /** For the group, which begins the line above the row where its text begins. */
  icon: true;
  label: string;
  onPress: () => void;
};

/** The last row of a list, which adds to it. */
export const AddRow = ({ label, onPress }: AddRowProps) => (
  <Row
    icon={<SourceLogo kind="add" />}
    title={label}
    tone="accent"
    chevron={false}
    onPress={onPress}
  />
);
