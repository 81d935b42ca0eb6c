import { StyleSheet, View } from "react-native";
import { msgText } from "@/common/format/keyedMsg";
import { FormNote } from "@/common/views/formParts";
import { Chip, ChoiceChips, Mono, SegmentedControl } from "@/design";
import { useT } from "@/i18n/useT";
import { EVERY, intervalMsg, type SchedulePlan } from "./schedulePlan";

type PlanControlsProps = {
  plan: SchedulePlan;
  onChange: (plan: SchedulePlan) => void;
  onTime: () => void;
  /** The distance from Greenwich of the zone that its times are in, if that is known. */
  tz: string | undefined;
  /** They are in the device's own zone. */
  isHere: boolean;
};

/** How often a task runs, and at what time. */
export function PlanControls({ plan, onChange, onTime, tz, isHere }: PlanControlsProps) {
  const translator = useT();
  const { t, tf } = translator;
  const { repeat } = plan;
  return (
    <>
      {repeat === "other" ? (
        <Mono tone="secondary" lines={2}>
          {plan.once ? t("Once") : [plan.cron, isHere ? "" : tz].filter(Boolean).join(" · ")}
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
        onChange={(chosen) => onChange({ ...plan, repeat: chosen, once: undefined })}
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
            onChange={(every) => onChange({ ...plan, every })}
          />
          <FormNote>
            {t(
              "Agent tasks run at most every 15 minutes. A run is skipped if the previous one is still going.",
            )}
          </FormNote>
        </>
      ) : null}
      {repeat === "daily" || repeat === "weekdays" ? (
        <View style={styles.time}>
          <Chip
            size="sm"
            label={plan.time}
            expanded
            onPress={onTime}
            accessibilityLabel={`${t("Time of day")}: ${plan.time}`}
          />
          {tz ? <FormNote>{isHere ? tf("Your time zone · {tz}", { tz }) : tz}</FormNote> : null}
        </View>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  time: { flexDirection: "row", alignItems: "center", gap: 12 },
});
