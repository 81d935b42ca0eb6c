import { useDeferredValue, useState } from "react";
import { useFailureText } from "@/common/load/useLoad";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { Caption, Group, Inset, Screen, StateView } from "@/design";
import { useT } from "@/i18n/useT";
import { SelectMenu } from "../kit/SelectMenu";
import { Breakdown } from "./Breakdown";
import { UsageChart } from "./UsageChart";
import { RANGES, rangeLabel, type UsageRange } from "./usageDays";
import { chartBuckets, drawnRows, type UsageMetric } from "./usageRows";
import { modelRowMark, type RowMark, sourceLabel, sourceMark } from "./usageTexts";
import { useUsage } from "./useUsage";

/** With a new answer a few rows show at once, and the others right after. */
const FIRST_ROWS = 12;
/** More than fill a window, however high it is. */
const ROWS_AT_ONCE = 60;

type Shown = {
  range: UsageRange;
  metric: UsageMetric;
  /** How many rows of all lists; more are drawn as somebody scrolls. */
  most: number;
};

const SESSION_MARK: RowMark = { name: "bubble", logo: false };

export function UsageAnalyticsScreen() {
  const { t } = useT();
  useModalHeader();
  const [shown, show] = useState<Shown>({ range: 7, metric: "tokens", most: ROWS_AT_ONCE });
  const { range, metric, most } = shown;
  // The menus stand above the rows, so nobody misses those that go.
  const change = (chosen: Partial<Shown>) => show({ ...shown, most: ROWS_AT_ONCE, ...chosen });
  const drawMore = () => show((before) => ({ ...before, most: before.most + ROWS_AT_ONCE }));
  const usage = useUsage(range);
  const { data } = usage;
  const failure = useFailureText(usage);
  // The same range loaded again keeps its rows: somebody may be reading them.
  const isNew = useDeferredValue(data?.range) !== data?.range;
  const lists = data ? [data.sources, data.models, data.sessions] : [];
  const [sources = 0, models = 0, sessions = 0] = drawnRows(lists, isNew ? FIRST_ROWS : most);

  return (
    <Screen grouped onNearEnd={lists.flat().length > most ? drawMore : undefined}>
      <Group>
        <UsageChart
          key={`${range} ${metric}`}
          bars={data ? chartBuckets(data.days, range) : []}
          range={range}
          metric={metric}
        />
      </Group>
      <Group>
        <SelectMenu
          label={t("Usage metric")}
          value={metric}
          options={[
            { value: "tokens", label: "Token" },
            { value: "cost", label: t("Cost") },
          ]}
          onChange={(chosen) => change({ metric: chosen })}
        />
        <SelectMenu
          label={t("Time range")}
          value={range}
          options={RANGES.map((each) => ({ value: each, label: t(rangeLabel(each)) }))}
          onChange={(chosen) => change({ range: chosen })}
        />
      </Group>
      {data ? (
        <>
          <Breakdown
            metric={metric}
            most={sources}
            label={t("Sources")}
            rows={data.sources}
            markOf={sourceMark}
            nameOf={(row) => t(sourceLabel(row))}
          />
          {models > 0 ? (
            <Breakdown
              metric={metric}
              most={models}
              label={t("Models")}
              rows={data.models}
              markOf={modelRowMark}
              nameOf={({ key }) => key || t("Unknown")}
            />
          ) : null}
          {sessions > 0 ? (
            <Breakdown
              metric={metric}
              most={sessions}
              label={t("Sessions")}
              rows={data.sessions}
              markOf={() => SESSION_MARK}
              nameOf={({ title }) => title || t("Untitled session")}
            />
          ) : null}
        </>
      ) : (
        <StateView
          state={failure ? "error" : "loading"}
          error={failure ?? undefined}
          onRetry={() => void usage.reload()}
          icon
        />
      )}
      <Inset top>
        <Caption inset>
          {t(
            "Tokens include subscription usage. Subscriptions aren’t billed per call, so their cost isn’t counted here.",
          )}
        </Caption>
      </Inset>
    </Screen>
  );
}
