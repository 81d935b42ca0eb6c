import { useEffect, useRef, useState } from "react";
import { StyleSheet, Text, type TextInput, View } from "react-native";
import { putCaret, showEnd } from "@/common/views/caret";
import {
  Button,
  boxStyle,
  Icon,
  Input,
  pick,
  Spinner,
  textStyle,
  useSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import type { UserRow } from "@/timeline/rows/displayRow";
import { useEdit } from "../messageEdit";

/** Takes the place of a message while it is rewritten. */
export function EditBox({ row }: { row: UserRow }) {
  const theme = useTheme();
  const { t } = useT();
  const edit = useEdit();
  const { busy, sending, paused } = edit;
  const [text, setText] = useState(() => edit.draft() ?? row.text);
  const field = useRef<TextInput>(null);
  const opened = useRef(text);
  const { root, parts } = pick(useSpec("edit-box"));
  const trimmed = text.trim();

  // Browsers would show the beginning, with the caret before the first letter.
  useEffect(() => {
    const { current: input } = field;
    const { current: all } = opened;
    if (!input) return;
    putCaret(input, all.length, all.length);
    showEnd(input, all);
  }, []);

  const submit = () => {
    if (trimmed && row.seq !== undefined) edit.submit(row.seq, trimmed);
  };
  const button = boxStyle(parts.button, theme, { size: "h" });
  return (
    <View style={boxStyle(root, theme, { margin: true })}>
      <Input
        ref={field}
        multiline
        // The list mounts the box again when it is scrolled back into sight.
        autoFocus={!paused}
        aria-label={t("Edit message")}
        look={parts.input?.text}
        value={text}
        onFocus={() => edit.start(row.key)}
        onChangeText={(next) => {
          setText(next);
          edit.keepDraft(next);
        }}
        style={[boxStyle({ padding: parts.input?.padding }, theme), { maxHeight: parts.input?.h }]}
      />
      <View style={[styles.note, boxStyle(parts.note, theme, { margin: true })]}>
        <Icon
          name="info"
          size={parts.noteIcon?.icon?.size}
          color={theme.resolve(parts.noteIcon?.icon?.color)}
        />
        <Text style={[styles.words, textStyle(parts.note?.text, theme)]}>
          {busy
            ? t("Stops this turn first. File changes already made aren’t undone.")
            : t("Everything after this message is discarded and the agent answers again.")}
        </Text>
      </View>
      <View style={[styles.actions, boxStyle(parts.actions, theme)]}>
        <Button
          variant="link"
          title={t("Cancel")}
          disabled={sending}
          onPress={edit.cancel}
          style={{ minHeight: parts.button?.h }}
        />
        <Button
          variant="filled"
          title={sending ? t("Stopping…") : busy ? t("Stop & send") : t("Send")}
          icon={sending ? <Spinner size={14} /> : undefined}
          disabled={!trimmed || sending}
          onPress={submit}
          style={button}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  note: { flexDirection: "row" },
  words: { flex: 1 },
  actions: { flexDirection: "row", justifyContent: "flex-end", alignItems: "center" },
});
