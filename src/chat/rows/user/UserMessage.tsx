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
import { MsgActs } from "./MsgActs";
import { UserWrap } from "./UserWrap";
import { useFoldedText } from "./useFoldedText";
import { fullTime } from "./userText";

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
  const spec = useSpec("user-message");
  const { tag } = pick(spec, "edited").parts;
  const { time } = pick(spec, "actions").parts;
  const { text } = row;
  const jumpTarget = useJumpTarget(row.key);
  const { shownText, foldButton } = useFoldedText(text);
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
          {shownText}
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
      {revealed || foldButton ? (
        <MsgActs
          row={row}
          revealed={revealed}
          onHide={() => setRevealed(false)}
          foldButton={foldButton}
        />
      ) : null}
    </UserWrap>
  );
}
