import { memo } from "react";
import { fmtTokens } from "@/common/format/quantities";
import { MutedRow } from "@/common/views/rowParts";
import { Group, Icon, Row, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { metricOf, rowId, type UsageMetric, type UsageRow } from "./usageRows";
import { fmtCost, type RowMark, share } from "./usageTexts";

type BreakdownProps = {
  label: string;
  /** Those with usage. */
  rows: readonly UsageRow[];
  metric: UsageMetric;
  /** How many rows to draw. The shares are of all. */
  most: number;
  markOf: (row: UsageRow) => RowMark;
  /** Already in the reader's language. */
  nameOf: (row: UsageRow) => string;
};

/** What the usage is made of, each part with its share. */
export function Breakdown({ label, rows, metric, most, markOf, nameOf }: BreakdownProps) {
  const { t } = useT();
  const whole = rows.reduce((sum, row) => sum + metricOf(row, metric), 0);
  return (
    <Group label={label}>
      {rows.length === 0 ? <MutedRow title={t("No usage yet")} /> : null}
      {rows.slice(0, most).map((row) => {
        const { name, logo } = markOf(row);
        const part = share(metricOf(row, metric), whole);
        const unbilled = metric === "cost" && row.cost === null;
        return (
          <BreakdownRow
            key={rowId(row)}
            icon={name}
            logo={logo}
            title={nameOf(row)}
            sub={unbilled ? `${part || "—"} · ${t("Not billed per call")}` : part}
            value={metric === "cost" ? fmtCost(row.cost, row.uncosted) : fmtTokens(row.tokens)}
          />
        );
      })}
    </Group>
  );
}

type RowProps = { icon: RowMark["name"]; logo: boolean; title: string; sub: string; value: string };

/** There may be thousands, and more come while somebody scrolls: those that are there stay as they are. */
const BreakdownRow = memo(function BreakdownRow({ icon, logo, ...texts }: RowProps) {
  const { color } = useTheme();
  return (
    <Row icon={<Icon name={icon} size={logo ? 20 : 18} color={color.textPrimary} />} {...texts} />
  );
});
