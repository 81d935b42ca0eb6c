import { useEffect, useState } from "react";
import { useStore } from "zustand";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { GithubRepos } from "./githubRepos";

/** Loads as soon as its view is shown, and anew for each view. */
export function useGithubRepos() {
  const { api, runtime } = useServices();
  const { errText } = useT();
  const [list] = useState(() => new GithubRepos(api, runtime.scheduler));
  const { grant, grantError, repos, error, q, cursor } = useStore(list.store);
  useEffect(() => {
    void list.load();
    return list.stop;
  }, [list]);
  return {
    grant,
    grantError: grantError === undefined ? undefined : errText(grantError),
    repos,
    error: error === undefined ? undefined : errText(error),
    q,
    hasMore: Boolean(cursor),
    setQ: list.setQ,
    more: list.more,
    retry: list.load,
  };
}
