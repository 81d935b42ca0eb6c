import { createStore } from "zustand/vanilla";
import type { ApiClient } from "@/core/api/apiClient";
import type { ConnectorGrant, GithubRepo } from "@/core/contract/connector";
import type { Scheduler } from "@/core/ports";
import { Timer } from "@/core/timer";
import { providerOf } from "../connectors/grants";

export type GithubReposState = {
  /** Absent while it isn't known, null when the user has none. */
  grant?: ConnectorGrant | null;
  /** The search as typed. */
  q: string;
  /** Absent until the first page has come. They stay until another search has its answer. */
  repos?: readonly GithubRepo[];
  cursor?: string;
  /** Whatever was thrown for the grant, and for the repositories. */
  grantError?: unknown;
  error?: unknown;
};

const PAGE_SIZE = 30;
const SEARCH_WAIT_MS = 300;

/** The repositories that the user's GitHub grant reaches, searched and page by page. */
export class GithubRepos {
  readonly store = createStore<GithubReposState>(() => ({ q: "" }));
  private readonly typing: Timer;
  private grantGeneration = 0;
  private listGeneration = 0;
  /** The list is about to change, so its cursor is of no use. */
  private listing = false;

  constructor(
    private readonly api: ApiClient,
    scheduler: Scheduler,
  ) {
    this.typing = new Timer(scheduler);
  }

  /** Asks for the grant and then for the first page, also once more after a failure. */
  load = async (): Promise<void> => {
    this.stop();
    const asked = this.grantGeneration;
    this.store.setState({ grantError: undefined, error: undefined });
    try {
      const grant = await githubGrant(this.api);
      if (asked !== this.grantGeneration) return;
      this.store.setState({ grant });
      this.firstPage();
    } catch (grantError) {
      if (asked === this.grantGeneration) this.store.setState({ grantError });
    }
  };

  setQ = (q: string): void => {
    this.store.setState({ q });
    this.firstPage();
  };

  more = (): void => {
    const { cursor } = this.store.getState();
    if (cursor && !this.listing) void this.page(cursor);
  };

  /** Nothing that is under way counts any more. */
  stop = (): void => {
    this.grantGeneration += 1;
    this.dropList();
  };

  private dropList(): void {
    this.listGeneration += 1;
    this.listing = true;
    this.typing.stop();
  }

  private firstPage(): void {
    this.dropList();
    if (this.store.getState().q === "") void this.page();
    else this.typing.start(SEARCH_WAIT_MS, () => void this.page());
  }

  private async page(cursor?: string): Promise<void> {
    const { grant, q, repos = [] } = this.store.getState();
    if (!grant) return;
    const asked = this.listGeneration;
    const settle = (result: Partial<GithubReposState>) => {
      if (asked !== this.listGeneration) return;
      this.listing = false;
      this.store.setState(result);
    };
    this.listing = true;
    this.store.setState({ error: undefined });
    try {
      const page = await this.api.call("connector.ListGithubRepos", {
        connector_ref: grant.connector_ref,
        q: q.trim() || undefined,
        limit: PAGE_SIZE,
        cursor,
      });
      settle({
        repos: [...(cursor ? repos : []), ...(page.repos ?? [])],
        cursor: page.next_cursor,
      });
    } catch (error) {
      // After a failed search the cursor that is held belongs to the search before it.
      settle({ error, cursor });
    }
  }
}

/** The connection through which the user's repositories are reached; null without one. */
async function githubGrant(api: ApiClient): Promise<ConnectorGrant | null> {
  const { grants } = await api.call("connector.ListGrants");
  const isActive = (grant: ConnectorGrant) =>
    providerOf(grant) === "github" && grant.status === "active";
  return grants?.find(isActive) ?? null;
}
