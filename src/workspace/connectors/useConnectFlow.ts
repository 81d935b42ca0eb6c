import { useEffect, useEffectEvent } from "react";
import { useStore } from "zustand";
import { usePoll } from "@/common/load/usePoll";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import type { ConnectorGrant } from "@/core/contract/connector";
import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useSignedInService } from "@/services/useServices";
import type { ConnectFlow } from "./connectFlows";
import { connectFlows } from "./userConnectFlows";

const CHECK_MS = 2500;

/** A provider's attempt alone, for a view that doesn't follow it. */
export function useFlow(provider: string): ConnectFlow | undefined {
  const flows = useSignedInService(connectFlows);
  return useStore(flows.store, (state) => state.flows[provider]);
}

/**
 * The attempt to connect one provider, which every screen shows alike. The focused one follows it.
 * `onGrants` gets the fresh grants once the provider is connected.
 */
export function useConnectFlow(
  provider: string,
  name: string,
  onGrants: (grants: readonly ConnectorGrant[]) => void,
) {
  const flows = useSignedInService(connectFlows);
  const { errText } = useT();
  const flow = useFlow(provider);
  const starting = useStore(flows.store, (state) => provider in state.starting);
  const waiting = flow?.step === "wait";

  const check = () => {
    if (waiting) void flows.check(provider);
  };
  usePoll(check, CHECK_MS, waiting);
  useReloadOnFocus(check);
  const connected = useEffectEvent(onGrants);
  useEffect(() => flows.onConnected(provider, (grants) => connected(grants)), [flows, provider]);

  return {
    flow,
    starting,
    start: (grant?: ConnectorGrant, tier?: string) => {
      flows.start({ provider, name, grant, tier }).catch((error) => showToast(errText(error)));
    },
    cancel: () => flows.cancel(provider),
    reset: () => flows.reset(provider),
  };
}
