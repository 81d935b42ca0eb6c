import { useStore } from "zustand";
import { useNavigation } from "@/common/navigation/useNavigation";
import { selectSession } from "@/core/stores/sessionsStore";
import { Icon, Pressable, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { SysLine } from "../parts/SysLine";
import { useOrigin } from "./useOrigin";

/** Names the session that this one came from, and opens it. */
export function OriginLine({ sessionId }: { sessionId: string }) {
  const { color } = useTheme();
  const { t } = useT();
  const navigation = useNavigation();
  const { stores } = useServices();
  const origin = useOrigin(useStore(stores.sessions, selectSession(sessionId)));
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
