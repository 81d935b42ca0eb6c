import type { ReactNode } from "react";
import { Text } from "react-native";
import { longDate } from "@/common/format/times";
import { Group, Row, Screen, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { RowValue } from "../kit/rowValues";
import { Flag } from "./Flag";
import { type PlusView, periodEndKind } from "./plusView";

type FactRowProps = {
  title: string;
  value: ReactNode;
  /** For addresses. */
  mono?: boolean;
  tone?: "warning";
  /** Whose flag stands before the value. */
  country?: string;
};

/** One fact about the plan. */
export function FactRow({ title, value, mono, tone, country }: FactRowProps) {
  const { fonts } = useTheme();
  return (
    <Row
      title={title}
      trailing={
        <RowValue
          variant="account"
          wraps
          tone={tone}
          logo={country ? <Flag country={country} size={16} /> : undefined}
        >
          {mono ? <Text style={{ fontFamily: fonts.mono }}>{value}</Text> : value}
        </RowValue>
      }
    />
  );
}

/** When the plan renews, or when it ends. */
export function PeriodRow({ view }: { view: PlusView }) {
  const translator = useT();
  const { t } = translator;
  return (
    <FactRow
      title={periodEndKind(view) === "ends" ? t("Expires") : t("Renews")}
      value={longDate(view.renewsAt, translator)}
    />
  );
}

/** The page of somebody without a plan. */
export function NoPlanPage() {
  const { t } = useT();
  return (
    <Screen grouped>
      <Group>
        <Row title={t("No plan yet")} />
      </Group>
    </Screen>
  );
}
