import { Icon } from "../../icons/Icon";
import type { IconName } from "../../icons/iconSets";
import { pick } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";

/** A glyph as large as rows want their icon. */
export function RowIcon({ name }: { name: IconName }) {
  const { resolve } = useTheme();
  const icon = pick(useSpec("list-row")).parts.icon?.icon;
  return <Icon name={name} size={icon?.size} color={resolve(icon?.color)} />;
}
