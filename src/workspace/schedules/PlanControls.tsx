import { StyleSheet, View } from "react-native";
import { msgText } from "@/common/format/keyedMsg";
import { formatMoment } from "@/common/format/times";
import { useAction } from "@/common/load/useAction";
import { FormNote } from "@/common/views/formParts";
import type { Schedule } from "@/core/contract/schedule";
import { scheduleState } from "@/data/schedules/scheduleState";
import { Chip, ChoiceChips, Mono, SegmentedControl } from "@/design";
import { useT } from "@/i18n/useT";
import { NextRunLine } from "./NextRunLine";
import { deviceTimezone, planTimes } from "./nextRun";
import { EVERY, intervalMsg, isTimed, type SchedulePlan } from "./schedulePlan";
import { pickTime } from "./time/pickTime";

type PlanControlsProps = {
  plan: SchedulePlan;
  /** The schedule that is edited, if it isn't a new one. */
  schedule: Schedule | undefined;
  openedAt: Date;
  onChange: (changed: Partial<SchedulePlan>) => void;
};

/** How often a task runs, at what time, and when next. */
export function PlanControls({ plan, schedule, openedAt, onChange }: PlanControlsProps) {
  const translator = useT();
  const { t, tf } = translator;
  const { repeat } = plan;
  const { next, tz, isHere } = planTimes(plan, schedule, openedAt);
  const state = schedule && scheduleState(schedule).kind;
  const { run: chooseTime } = useAction(async () => {
    const time = await pickTime({ title: t("Time of day"), time: plan.time });
    if (time && time !== plan.time) onChange({ time, timezone: deviceTimezone() });
  });
  return (
    <>
      {repeat === "other" ? (
        <Mono tone="secondary" lines={2}>
          {plan.once
            ? `${t("Once")} · ${formatMoment(plan.once, openedAt.getTime(), translator)}`
            : [plan.cron, isHere ? "" : tz].filter(Boolean).join(" · ")}
        </Mono>
      ) : null}
      <SegmentedControl
        label={t("Repeat")}
        items={[
          { value: "daily", label: t("Daily") },
          { value: "weekdays", label: t("Weekdays") },
          { value: "interval", label: t("Fixed interval") },
        ]}
        value={repeat === "other" ? undefined : repeat}
        // What is chosen here repeats, whatever it was before.
        onChange={(chosen) => onChange({ repeat: chosen, once: undefined })}
      />
      {repeat === "interval" ? (
        <>
          <ChoiceChips
            size="sm"
            label={t("Interval")}
            items={EVERY.map((every) => ({
              value: every,
              label: msgText(intervalMsg(every), translator),
            }))}
            value={plan.every}
            onChange={(every) => onChange({ every })}
          />
          <FormNote>
            {t(
              "Agent tasks run at most every 15 minutes. A run is skipped if the previous one is still going.",
            )}
          </FormNote>
        </>
      ) : null}
      {isTimed(plan) ? (
        <View style={styles.time}>
          <Chip
            size="sm"
            label={plan.time}
            filled
            onPress={chooseTime}
            accessibilityLabel={`${t("Time of day")}: ${plan.time}`}
          />
          {tz ? <FormNote>{isHere ? tf("Your time zone · {tz}", { tz }) : tz}</FormNote> : null}
        </View>
      ) : null}
      <NextRunLine
        at={next}
        openedAt={openedAt}
        paused={state === "paused" || state === "failed"}
      />
    </>
  );
}

const styles = StyleSheet.create({
  time: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: 12 },
});
