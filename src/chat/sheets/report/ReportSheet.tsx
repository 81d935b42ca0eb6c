import { useEffect, useRef, useState } from "react";
import { type ScrollView, StyleSheet, View } from "react-native";
import { useAction } from "@/common/load/useAction";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { SheetForm } from "@/common/views/SheetForm";
import { useListBottom } from "@/common/views/useListBottom";
import { isCode } from "@/core/api/errors";
import type { ReportReason } from "@/core/contract/report";
import {
  Button,
  ButtonRow,
  Group,
  OptionRow,
  showToast,
  TextArea,
  useKeyboardShown,
  useMetrics,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import {
  canSubmitReport,
  REPORT_NOTE_MAX,
  REPORT_REASONS,
  reportDoneToast,
  reportRequest,
} from "./report";

/** Reports one answer of the agent, with a reason and, if the user likes, a few words. */
export function ReportSheet({ route }: ScreenProps<"ChatReport">) {
  const { sessionId, seq } = route.params;
  const { color, space } = useTheme();
  const { pageX } = useMetrics();
  const { t } = useT();
  const { api } = useServices();
  const close = useCloseScreen();
  const [reason, setReason] = useState<ReportReason>();
  const [note, setNote] = useState("");

  const paddingBottom = useListBottom(space(3));
  const scroll = useRef<ScrollView>(null);
  const keyboardShown = useKeyboardShown();
  useEffect(() => {
    // The note is all that can be typed, and it stands last.
    if (keyboardShown) scroll.current?.scrollToEnd({ animated: false });
  }, [keyboardShown]);

  function choose(value: ReportReason) {
    setReason(value);
    // It asks for a few words, and on a small phone their field lies below the reasons.
    if (value === "other") scroll.current?.scrollToEnd();
  }

  const { run: submit, underWay: sending } = useAction(
    async () => {
      if (!reason) return;
      const request = reportRequest(sessionId, seq, reason, note);
      const { duplicate } = await api.call("report.CreateReport", request);
      const closed = close();
      showToast(t(reportDoneToast(duplicate === true)));
      return closed;
    },
    {
      failed: (error) =>
        isCode(error, "RATE_LIMITED")
          ? t("Too many attempts. Wait a moment and try again.")
          : t("Couldn’t send the report. Try again."),
    },
  );

  return (
    <SheetForm
      title={t("Report this response")}
      onClose={close}
      gap={4}
      scrollRef={scroll}
      foot={
        <View
          style={[
            styles.buttons,
            { paddingHorizontal: pageX, paddingBottom, borderTopColor: color.separator },
          ]}
        >
          <ButtonRow>
            <Button variant="secondary" title={t("Cancel")} onPress={close} />
            <Button
              variant="filled"
              title={sending ? t("Sending…") : t("Submit")}
              disabled={!canSubmitReport(reason, sending)}
              onPress={submit}
            />
          </ButtonRow>
        </View>
      }
    >
      <View role="radiogroup" aria-label={t("Reason")}>
        <Group
          bare
          label={t("Reason")}
          footer={t("We review every report. Content that breaks our rules is removed.")}
        >
          {REPORT_REASONS.map(({ value, title, sub }) => (
            <OptionRow
              key={value}
              title={t(title)}
              sub={t(sub)}
              selected={value === reason}
              onPress={() => choose(value)}
            />
          ))}
        </Group>
      </View>
      <Group bare>
        <TextArea
          placeholder={t("Add details (optional)")}
          value={note}
          onChangeText={setNote}
          maxLength={REPORT_NOTE_MAX}
        />
      </Group>
    </SheetForm>
  );
}

const styles = StyleSheet.create({
  buttons: { paddingTop: 12, borderTopWidth: StyleSheet.hairlineWidth },
});
