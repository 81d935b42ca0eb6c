/*
 * Lays out the small status marks in one wrapping row and the icon badges in a second. The spinner
 * appears at 11, 13, its default and its large size for comparison. Badges come first by tone,
 * then as tiles.
 */
import { Check } from "../../icons/glyphs";
import { Radio } from "../../kit/fields/Radio";
import { BADGE_TILES, type BadgeTone, IconBadge } from "../../kit/lists/IconBadge";
import { DiffStat } from "../../kit/status/DiffStat";
import { NeedsTag } from "../../kit/status/NeedsTag";
import { Spinner } from "../../kit/status/Spinner";
import { LiveDot, UnreadDot } from "../../kit/status/statusDots";
import { useTheme } from "../../theme/useTheme";
import { Padded, RowWrap } from "./sampleLayout";

/**
 * The element type rejects a misspelt tone, but a tone added to BadgeTone appears here after it is
 * listed by hand. Each tone is also a React key, so it must not repeat.
 */
const TONES: readonly BadgeTone[] = ["accent", "success", "warning", "danger", "neutral", "subtle"];

export function Status() {
  // Needed just for the check glyph, which is given its colour directly. The tile badges below set
  // icon after the spread, so that icon wins over one the preset might carry.
  const { color } = useTheme();
  return (
    <Padded gap={14}>
      <RowWrap>
        <LiveDot tone="ok" />
        <LiveDot tone="warn" />
        <LiveDot tone="off" />
        <UnreadDot />
        <NeedsTag label="Needs you" />
        <DiffStat add={42} del={7} />
        <Spinner />
        <Spinner size={11} />
        <Spinner size={13} />
        <Spinner size="large" />
        <Check color={color.accentText} />
        <Radio selected />
        <Radio selected={false} />
      </RowWrap>
      <RowWrap>
        {TONES.map((tone) => (
          <IconBadge key={tone} icon="bell" tone={tone} />
        ))}
        <IconBadge {...BADGE_TILES.moveProject} icon="folder" />
        <IconBadge {...BADGE_TILES.projectMenu} icon="folder" />
        <IconBadge {...BADGE_TILES.newProject} icon="github" />
        <IconBadge shape="tile" size={28} icon="plus" tone="success" />
      </RowWrap>
    </Padded>
  );
}
