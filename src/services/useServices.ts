import { createContext, useContext, useSyncExternalStore } from "react";
import { useStore } from "zustand";
import type { Services } from "./services";
import type { SignedInService } from "./signedInScope";

const ServicesContext = createContext<Services | null>(null);

export const ServicesProvider = ServicesContext.Provider;

export function useServices(): Services {
  const services = useContext(ServicesContext);
  if (!services) throw new Error("useServices 必须在 ServicesProvider 里用");
  return services;
}

export const useOutbox = () => useServices().outbox;

/** The choices for the next session; the component re-renders with each change. */
export function useNewSessionDraft() {
  const { store, update, reset } = useServices().newSessionDraft;
  return { draft: useStore(store), update, reset };
}

/** The signed-in user's instance of the service; it changes when the user does. */
export function useSignedInService<Instance>(
  service: SignedInService<Services, Instance>,
): Instance {
  const { scope } = useServices();
  const current = () => scope.get(service);
  return useSyncExternalStore(scope.subscribe, current, current);
}
