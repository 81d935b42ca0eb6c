import { useNavigation } from "@/common/navigation/useNavigation";
import type { Session } from "@/core/contract/session";
import { Icon, Pressable, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { SysLine } from "../parts/SysLine";
import { useOrigin } from "./useOrigin";

/** Names the session that this one came from, and opens it. */
export function OriginLine({ session }: { session: Session | undefined }) {
  const { color } = useTheme();
  const { t } = useT();
  const navigation = useNavigation();
  const origin = useOrigin(session);
  if (!origin) return null;
  const { id, title, gone, fork } = origin;
  const from = t(fork ? "Branched from" : "Started from");
  return (
    <Pressable
      role="link"
      disabled={gone}
      onPress={() => navigation.push("Chat", { sessionId: id, title })}
    >
      <SysLine
        lines={1}
        end={gone ? undefined : "」"}
        icon={<Icon name={fork ? "branch" : "subagent"} size={12} color={color.textTertiary} />}
      >
        {gone ? t("The original session was deleted") : `${from} 「${title ?? "…"}`}
      </SysLine>
    </Pressable>
  );
}
