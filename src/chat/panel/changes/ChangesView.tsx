import { useLayoutEffect, useState } from "react";
import { View } from "react-native";
import { SegmentedControl } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { PanelHeading, usePanelGutter } from "../panelParts";
import type { DiffVariant } from "./DiffLine";
import { DiffList } from "./DiffList";
import { diffTotals } from "./diffRows";
import { type DiffRange, useSessionDiff } from "./useSessionDiff";

const DIFF_SCOPES = [
  { value: "all", label: textKey("All uncommitted") },
  { value: "last_turn", label: textKey("Last turn") },
] as const satisfies readonly { value: DiffRange; label: string }[];

type Props = {
  sessionId: string;
  /** The file that is open at first. */
  focus?: string;
  /** Hears how much has changed. */
  onTotals?: (totals: string) => void;
  variant?: DiffVariant;
};

export function ChangesView({ sessionId, focus, onTotals, variant = "sheet" }: Props) {
  const { t, tf } = useT();
  const gutter = usePanelGutter();
  const [range, setRange] = useState<DiffRange>("all");
  const { files, error, loading, reload } = useSessionDiff(sessionId, { range });

  const { files: n, add, del } = diffTotals(files ?? []);
  const count = tf(counted(n, textKey("{n} file"), textKey("{n} files")), { n });
  const totals = files && `${count}  +${add} \u2212${del}`;
  useLayoutEffect(() => {
    if (totals) onTotals?.(totals);
  }, [totals, onTotals]);

  const header =
    variant === "panel" ? (
      <PanelHeading>{t("Session changes")}</PanelHeading>
    ) : (
      <View style={{ paddingHorizontal: gutter, paddingVertical: 12 }}>
        <SegmentedControl
          label={t("Changes")}
          items={DIFF_SCOPES.map(({ value, label }) => ({ value, label: t(label) }))}
          value={range}
          onChange={setRange}
        />
      </View>
    );
  return (
    <DiffList
      key={range}
      files={files}
      focus={focus}
      header={header}
      loading={loading}
      error={error}
      onRetry={reload}
      variant={variant}
    />
  );
}
