import { useState } from "react";
import { useLatest } from "@/common/load/useLatest";
import type { LoadState } from "@/common/load/useLoadState";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import { saveSetting } from "@/core/api/saveSetting";
import type { ConnectorAccess } from "@/core/contract/connector";
import { textKey } from "@/i18n/textKey";
import { useServices } from "@/services/useServices";
import { accessErrorKey } from "./connectorTexts";
import { isSet, setTool } from "./tools";

/** With the signature of the grant for which it was asked. */
export type GrantAccess = ConnectorAccess & { signature: string };

/** A change that failed, or whose reply was lost, and what to tell of it. */
type Failure = { toolId: string; enabled: boolean; text: string };

/**
 * Switches what the agent may do with the account, one tool at a time. A change shows at once, and is
 * taken back if it fails. `failure` is for `t`.
 */
export function useToolSwitch({ data, loading, reload, setData }: LoadState<GrantAccess>) {
  const { api } = useServices();
  const [failure, setFailure] = useState<Failure>();
  const isLoading = useLatest(loading);

  const { run: toggle, underWay: saving } = useOneAtATime(
    async (before: GrantAccess, toolId: string, enabled: boolean) => {
      const { connector_ref, revision } = before;
      const wanted = setTool(before, toolId, enabled);
      setFailure(undefined);
      setData(wanted);
      try {
        const change = { connector_ref, tool_id: toolId, enabled, revision };
        const saved = await saveSetting({
          save: () => api.call("connector.SetConnectorTool", change),
          read: () => api.call("connector.GetConnectorAccess", { connector_ref }),
          isSaved: (access) => isSet(access, toolId, enabled),
        });
        setData({ ...before, ...saved });
        // What a load that began before now brings could undo the change on the screen.
        if (isLoading.current) void reload();
      } catch (error) {
        setData((held) => (held === wanted ? before : held));
        const unsaved = textKey("Couldn’t save. Your previous choice is kept — try again.");
        setFailure({ toolId, enabled, text: accessErrorKey(error) ?? unsaved });
        // A press that went by the old revision would fail too.
        await reload();
      }
    },
  );

  // A later load may show that it was saved all the same: whoever tried again would undo it.
  const isMade = data && failure && isSet(data, failure.toolId, failure.enabled);
  return { toggle, saving, failure: isMade ? undefined : failure?.text };
}
