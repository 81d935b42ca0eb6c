import { useEffect, useLayoutEffect, useState } from "react";
import { useStore } from "zustand";
import { signedInService } from "@/services/services";
import { useServices, useSignedInService } from "@/services/useServices";
import { LoadRunner } from "./loadRunner";
import type { LoadState } from "./useLoadState";

/** Only its identity counts: each signed-in user has another one. */
const userToken = signedInService({ create: () => ({}) });

const IDLE = { loading: false, reload: async () => {}, again: () => {}, setData: () => {} };

export type LoadOfSubject<T> = LoadState<T> & {
  /** Reloads unasked: what shows of a failure stays until there is an answer. */
  again(): void;
};

/**
 * Loads what is known about one subject, such as a session's id, and nothing without one. Data and
 * error belong to that subject and to the signed-in user: when either changes they are gone in the
 * same render, and a `reload` or `setData` from before no longer reaches the view. For one call of
 * the service there is `useCall`.
 */
export function useLoadFor<T, Subject extends string>(
  subject: Subject | undefined,
  loader: (subject: Subject) => Promise<T>,
): LoadOfSubject<T> {
  const { waitingLoads } = useServices();
  const user = useSignedInService(userToken);
  const load = async () => (subject === undefined ? undefined : loader(subject));
  const begin = () => ({ subject, user, runner: new LoadRunner(load, waitingLoads) });
  const [held, hold] = useState(begin);
  const current = held.subject === subject && held.user === user ? held : begin();
  if (current !== held) hold(current);

  const { runner } = current;
  const wanted = subject !== undefined;
  const { data, error, loading } = useStore(runner.store);
  useLayoutEffect(() => runner.use(load));
  useEffect(() => {
    if (wanted) void runner.run();
    return runner.drop;
  }, [runner, wanted]);
  const { run: reload, again, setData } = runner;
  return wanted ? { data, error, loading, reload, again, setData } : IDLE;
}
