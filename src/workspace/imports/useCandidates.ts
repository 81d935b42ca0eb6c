import { useState } from "react";
import {
  type CandidateFilter,
  dropKind,
  type HiddenKind,
  type ImportCandidate,
  toggleIds,
  visibleCandidates,
} from "./candidates";

const NO_CANDIDATES: readonly ImportCandidate[] = [];

export type CandidateBrowser = ReturnType<typeof useCandidates>;

/** What is shown of the sessions that could be imported, and which of them are selected. */
export function useCandidates(all = NO_CANDIDATES) {
  const [filter, setFilter] = useState<CandidateFilter>({
    source: "all",
    query: "",
    shownKinds: [],
  });
  const [selected, setSelected] = useState<readonly string[]>([]);
  const change = (next: Partial<CandidateFilter>) => setFilter((held) => ({ ...held, ...next }));
  return {
    all,
    filter,
    visible: visibleCandidates(all, filter),
    selected,
    search(query: string) {
      change({ query });
      setSelected([]);
    },
    chooseSource(source: string) {
      change({ source });
      setSelected([]);
    },
    toggleKind(kind: HiddenKind) {
      const { shownKinds } = filter;
      change({
        shownKinds: shownKinds.includes(kind)
          ? shownKinds.filter((each) => each !== kind)
          : [...shownKinds, kind],
      });
      setSelected((held) => dropKind(held, all, kind));
    },
    clearFilters: () => change({ source: "all", query: "" }),
    toggle: (ids: readonly string[]) => setSelected((held) => toggleIds(held, ids)),
    clearSelection: () => setSelected([]),
  };
}
