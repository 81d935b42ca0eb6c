import { DateTimePickerAndroid } from "@react-native-community/datetimepicker";
import { t } from "@/i18n/t";
import { dateToTime, timeToDate } from "../nextRun";
import type { PickTime } from "./timeRequest";

/** Asks with the system's own clock. */
export const pickTime: PickTime = ({ time }) =>
  new Promise((resolve, reject) => {
    DateTimePickerAndroid.open({
      mode: "time",
      display: "clock",
      is24Hour: true,
      value: timeToDate(time, new Date()),
      // Else they are in the phone's language.
      positiveButton: { label: t("OK") },
      negativeButton: { label: t("Cancel") },
      onValueChange: (_event, date) => resolve(dateToTime(date)),
      onDismiss: () => resolve(undefined),
      onError: reject,
    });
  });
