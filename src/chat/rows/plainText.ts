import { CLOUD_UNAVAILABLE_KEY } from "@/common/planError";
import type { Translator } from "@/i18n/translator";
import type { PlanGateRow } from "@/timeline/rows/displayRow";
import type { PlainRowProps } from "./rowProps";

/** What a row without a view of its own says; empty when that is nothing. */
export function plainText(row: PlainRowProps["row"], translator: Translator): string {
  const { t, tf } = translator;
  switch (row.kind) {
    case "media":
      return row.caption || [...row.images, ...(row.files ?? [])].map(nameOf).join(", ");
    case "superseded":
      return row.count === 1
        ? tf("Edited · {n} earlier item discarded", { n: row.count })
        : tf("Edited · {n} earlier items discarded", { n: row.count });
    case "schedule":
      return row.deleted
        ? `${row.deleted.name || row.draft.name} · ${t("Deleted")}`
        : (row.draft.name ?? "");
    case "planGate":
      return planGateText(row, translator);
  }
}

function planGateText({ done, state }: PlanGateRow, { t }: Translator) {
  if (done) return t("Upgraded to Plus · starting");
  return state === "open" ? t(CLOUD_UNAVAILABLE_KEY) : "";
}

const nameOf = ({ name, id }: { name?: string; id: string }) => name ?? id;
