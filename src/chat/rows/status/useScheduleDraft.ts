import { useState } from "react";
import { useAction } from "@/common/load/useAction";
import { useCall } from "@/common/load/useCall";
import { useReloadOnChange } from "@/common/load/useReloadOnChange";
import type { Schedule } from "@/core/contract/schedule";
import { useShellFeed } from "@/data/feed/useShellFeed";
import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import type { ScheduleRow } from "@/timeline/rows/displayRow";
import { chatErrorText } from "../../session/chatErrorText";

export type DraftDecision = "confirm" | "discard";

const OPERATIONS = { confirm: "schedule.ConfirmDraft", discard: "schedule.DiscardDraft" } as const;

/**
 * What became of a schedule that the agent drafted: its task, "gone", or nothing while unknown. It may
 * run already, so nobody is asked about it until the list has come or failed.
 */
export function useScheduleDraft({ draft, revision, lastUpdate, deleted }: ScheduleRow) {
  const { api } = useServices();
  const feed = useShellFeed();
  const { t } = useT();
  const { task_id } = draft;
  // It may have been moved to another project.
  const project_id = lastUpdate?.project_id ?? draft.project_id;
  const [pressed, setPressed] = useState<DraftDecision>();
  const list = useCall("schedule.ListSchedules", deleted ? undefined : { project_id, limit: 200 });
  useReloadOnChange(list, revision);
  const task: Schedule | "gone" | undefined =
    list.data && (list.data.items?.find((item) => item.task_id === task_id) ?? "gone");

  const { run: decide, underWay } = useAction(
    async (decision: DraftDecision) => {
      setPressed(decision);
      // Nobody can agree to an instruction that hasn't shown. It comes with the next try of the list.
      if (decision === "confirm" && !list.data) throw list.error;
      await api.call(OPERATIONS[decision], { task_id });
      void feed.refreshSchedules();
      if (decision === "discard") showToast(t("Not created"));
    },
    // Also after a refusal: it may have been decided on another device.
    { failed: chatErrorText, after: list.reload },
  );
  const asks = list.data !== undefined || list.error !== undefined;
  return { task, asks, busy: underWay ? pressed : undefined, decide };
}
