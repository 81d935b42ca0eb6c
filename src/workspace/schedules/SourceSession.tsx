import { Text } from "react-native";
import { useCall } from "@/common/load/useCall";
import { isNotFound } from "@/core/api/errors";
import type { Schedule } from "@/core/contract/schedule";
import { useTheme } from "@/design";
import { useT } from "@/i18n/useT";

/** Where a schedule was made: on this page, or in a chat that may be gone by now. */
export function SourceSession({ schedule }: { schedule: Schedule }) {
  const { color, type } = useTheme();
  const { t } = useT();
  const session_id = schedule.created_via === "manual" ? undefined : schedule.source_session_id;
  const { data, error } = useCall("session.GetSession", session_id ? { session_id } : undefined);
  const gone = isNotFound(error);
  const text = !session_id
    ? t("Schedules")
    : gone
      ? t("Session deleted")
      : data?.title || t("Untitled");
  return (
    <Text
      numberOfLines={2}
      style={[type.body, { color: gone ? color.textTertiary : color.textPrimary }]}
    >
      {text}
    </Text>
  );
}
