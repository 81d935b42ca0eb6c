import { LiveDot } from "@/design";
import { useT } from "@/i18n/useT";
import { SysLine } from "../../parts/SysLine";

/** The agent waits while the user has mouse and keyboard of the cloud computer. */
export function PausedLine() {
  const { t } = useT();
  return (
    <SysLine tone="warn" icon={<LiveDot tone="warn" />}>
      {t(" Paused while you control the computer")}
    </SysLine>
  );
}
