/*
 * Shows three icon buttons in one wrapping row, the last with a "New" badge; presses do nothing.
 */
import { Back, Close, Plus } from "../../icons/glyphs";
import { IconButton } from "../../kit/buttons/IconButton";
import { useTheme } from "../../theme/useTheme";
import { nothing, Padded, RowWrap } from "./sampleLayout";

export function IconButtons() {
  // The glyphs are given the theme's heading colour by hand, so a change of theme reaches them
  // through this value.
  const color = useTheme().color.textHeading;
  return (
    <Padded>
      <RowWrap>
        <IconButton label="Back" icon={<Back color={color} />} onPress={nothing} />
        <IconButton label="Close" icon={<Close color={color} />} onPress={nothing} />
        <IconButton label="Add" icon={<Plus color={color} />} badge="New" onPress={nothing} />
      </RowWrap>
    </Padded>
  );
}
