import { useT } from "@/i18n/useT";
import { pick } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";
import { ownColors } from "../ownColors";
import { picture } from "./picture";
import { Turning } from "./Turning";

/** A ring of any size, in the proportions of the spec's. */
export function RingSpinner({ size }: { size: number }) {
  const { color, resolve } = useTheme();
  const { t } = useT();
  const { root } = pick(useSpec("status"), "spinner");
  const edges = root.borderColor;
  const [head, rest] = Array.isArray(edges) ? edges : [];
  const width = typeof root.borderWidth === "number" ? root.borderWidth : 1.5;
  return (
    <Turning
      {...picture(t("In progress"), "progressbar")}
      msPerTurn={800}
      style={{
        ...ownColors,
        width: size,
        height: size,
        borderRadius: size / 2,
        borderWidth: Math.max(1, (width * size) / (root.w ?? 13)),
        borderColor: resolve(rest) ?? color.fillStrong,
        borderTopColor: resolve(head) ?? color.textSecondary,
      }}
    />
  );
}
