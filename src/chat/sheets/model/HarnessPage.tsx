import { harnessIcon, harnessLabel } from "@/data/models/harnesses";
import { useT } from "@/i18n/useT";
import type { ModelPagesProps } from "./modelPagesProps";
import { MsCard, MsFoot } from "./ms/MsCard";
import { MsOption } from "./ms/MsOption";

/** Which agent a new session gets. */
export function HarnessPage({ harness: current, harnessChoice }: ModelPagesProps) {
  const { t } = useT();
  return (
    <>
      <MsCard first label="Harness">
        {harnessChoice?.harnesses.map((harness) => (
          <MsOption
            key={harness}
            title={harnessLabel(harness)}
            logo={harnessIcon(harness)}
            selected={harness === current}
            onPress={() => harnessChoice.onPick(harness)}
          />
        ))}
      </MsCard>
      <MsFoot>{t("Harness is locked after the first message")}</MsFoot>
    </>
  );
}
