import type { CallableId, ParamsOf, ReplyOf } from "@/core/contract/calls";
import { isRecord } from "@/core/contract/outsideData";
import { useServices } from "@/services/useServices";
import { type LoadOfSubject, useLoadFor } from "./useLoadFor";

/**
 * Calls an operation on mount and whenever its parameters change; not at all while they are
 * `undefined`. They are compared by value, so write them in place.
 *
 * It never gives a reply or an error that was for other parameters or for an earlier user. With the
 * same parameters the last reply stays during a `reload`, and after one that failed.
 */
export function useCall<Id extends CallableId>(
  id: Id,
  params: ParamsOf<Id> | undefined,
): LoadOfSubject<ReplyOf<Id>> {
  const { api } = useServices();
  const request = params && JSON.stringify([id, params], inFieldOrder);
  return useLoadFor(request, () => api.call(id, params as ParamsOf<Id>));
}

function inFieldOrder(_name: string, value: unknown): unknown {
  if (!isRecord(value)) return value;
  return Object.fromEntries(Object.entries(value).sort(([a], [b]) => (a < b ? -1 : 1)));
}
