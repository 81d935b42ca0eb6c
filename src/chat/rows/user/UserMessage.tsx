import { memo, useContext, useState } from "react";
import { Text } from "react-native";
import { boxStyle, Icon, OpeningCtx, pick, textStyle, useSpec, useTheme } from "@/design";
import { useLocale } from "@/i18n/useLocale";
import { useT } from "@/i18n/useT";
import type { UserRow } from "@/timeline/rows/displayRow";
import { SUB_SESSION_MSG } from "@/timeline/text/subSession";
import { SysLine } from "../../parts/SysLine";
import { AttachmentChips } from "../AttachmentChips";
import { useJumpTarget } from "../jumps";
import { useEdit } from "../messageEdit";
import type { UserMessageProps } from "../rowProps";
import { Bubble } from "./Bubble";
import { EditBox } from "./EditBox";
import { FoldedText } from "./FoldedText";
import { MsgActs } from "./MsgActs";
import { UserWrap } from "./UserWrap";
import { fullTime, userFold } from "./userText";

/** A message of the user, or what was sent in the user's name. */
export const UserMessage = memo(function UserMessage({ row }: UserMessageProps) {
  const { key } = useEdit();
  if (key === row.key) return <EditBox row={row} />;
  return row.autoResume ? <Note row={row} /> : <Message row={row} />;
});

function Note({ row }: { row: UserRow }) {
  const { color } = useTheme();
  const { t, zhEn } = useT();
  const { spawnNote, noteMsg, noteLabel, noteIcon } = row;
  const icon = spawnNote ? "subagent" : noteIcon === "sched" ? "clock" : "info";
  const said = noteMsg
    ? zhEn(noteMsg)
    : (noteLabel ?? t("Continued automatically after reconnecting"));
  return (
    <SysLine icon={<Icon name={icon} size={12} color={color.textTertiary} />}>
      {spawnNote
        ? zhEn(SUB_SESSION_MSG) +
          (spawnNote.title ? ` · ${spawnNote.title}` : "") +
          (spawnNote.summary ? `：${spawnNote.summary}` : "")
        : said}
    </SysLine>
  );
}

function Message({ row }: { row: UserRow }) {
  const theme = useTheme();
  const translator = useT();
  const locale = useLocale();
  const open = useContext(OpeningCtx);
  const [revealed, setRevealed] = useState(false);
  const [unfolded, setUnfolded] = useState(false);
  const [lineCount, setLineCount] = useState<number>();
  const spec = useSpec("user-message");
  const { tag } = pick(spec, "edited").parts;
  const { time } = pick(spec, "actions").parts;
  const { text } = row;
  const jumpTarget = useJumpTarget(row.key);
  const fold = userFold(text, lineCount);
  const folded = fold.long && !unfolded;
  return (
    <UserWrap>
      {row.edited ? (
        <Text
          style={[
            textStyle(tag?.text, theme),
            boxStyle({ margin: tag?.margin }, theme, { margin: true }),
          ]}
        >
          {translator.t("Edited")}
        </Text>
      ) : null}
      <AttachmentChips ref={text ? undefined : jumpTarget} attachments={row.attachments} />
      {text ? (
        <Bubble
          ref={jumpTarget}
          expanded={revealed}
          onPress={() => open(() => setRevealed(!revealed))}
          onLongPress={() => open(() => setRevealed(true))}
        >
          <FoldedText
            text={text}
            fold={fold}
            folded={folded}
            onLines={lineCount === undefined && !fold.long ? setLineCount : undefined}
          />
        </Bubble>
      ) : null}
      {revealed ? (
        <Text
          style={[
            textStyle(time?.text, theme),
            boxStyle({ margin: time?.margin }, theme, { margin: true }),
          ]}
        >
          {fullTime(row.at, locale, translator)}
        </Text>
      ) : null}
      {revealed || fold.long ? (
        <MsgActs
          row={row}
          revealed={revealed}
          onHide={() => setRevealed(false)}
          unfolded={fold.long ? unfolded : undefined}
          onFold={() => setUnfolded(!unfolded)}
        />
      ) : null}
    </UserWrap>
  );
}
