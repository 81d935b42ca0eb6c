import { StyleSheet, Text, View } from "react-native";
import { msgText } from "@/common/format/keyedMsg";
import { formatDate } from "@/common/format/times";
import { Icon, Mono, SplitLine, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { nextRunMsg } from "./nextRun";

type NextRunLineProps = {
  at: Date | undefined;
  openedAt: Date;
  /** No plan runs until the schedule is switched on again, in the list. */
  paused: boolean;
};

/** When the plan in the form would run next. */
export function NextRunLine({ at, openedAt, paused }: NextRunLineProps) {
  const { space, type, color } = useTheme();
  const translator = useT();
  const msg = nextRunMsg(at, openedAt);
  const time =
    msg.key === "date"
      ? `${formatDate(msg.vars?.iso, openedAt.getTime(), translator)} ${msg.vars?.time}`
      : msgText(msg, translator);
  return (
    <View style={[styles.next, { gap: space(2), backgroundColor: color.fillHover }]}>
      <Icon name="clock" size={18} color={color.textSecondary} />
      <SplitLine start={<Text style={type.body}>{translator.t("Next run")}</Text>}>
        <Mono tone="secondary">{paused ? translator.t("Paused") : time}</Mono>
      </SplitLine>
    </View>
  );
}

const styles = StyleSheet.create({
  next: {
    flexDirection: "row",
    alignItems: "center",
    minHeight: 48,
    paddingHorizontal: 14,
    borderRadius: 16,
  },
});
