import { createStore } from "zustand/vanilla";
import type { ApiClient } from "@/core/api/apiClient";
import type { User } from "@/core/contract/account";
import { SharedWork } from "@/core/sharedWork";
import { signedInService } from "@/services/services";

type KnownAccount = {
  /** Absent until the service has told once; it stays through later failures. */
  me?: User;
  workspaceId?: string;
};

/**
 * Who the signed-in user is, held once for every screen, the feed and plain functions. Callers that
 * overlap share a request. A failure isn't kept: the next caller asks again.
 */
export class Account {
  readonly store = createStore<KnownAccount>(() => ({}));
  private readonly askingMe = new SharedWork<User>();
  private readonly askingWorkspace = new SharedWork<string>();

  constructor(private readonly api: ApiClient) {}

  /** The record that is held; the service is asked only while there is none. */
  me = async (): Promise<User> => this.store.getState().me ?? this.reloadMe();

  reloadMe = (): Promise<User> =>
    this.askingMe.join(async () => {
      const before = this.store.getState().me;
      const reply = await this.api.call("account.GetMe");
      const held = this.store.getState().me;
      // What was put meanwhile, such as a new name, is newer than this reply.
      if (held && held !== before) return held;
      this.putMe(reply);
      return reply;
    });

  /** For the record that the service returned for a change: it shows everywhere at once. */
  putMe = (me: User): void => {
    this.store.setState(({ workspaceId }) => ({ me, workspaceId: me.workspace_id || workspaceId }));
  };

  /** The user's record names it; while that isn't at hand, the workspace itself is asked for. */
  workspaceId = async (): Promise<string> =>
    this.store.getState().workspaceId ??
    this.askingWorkspace.join(async () => {
      const { workspace_id } = await this.api.call("workspace.Get");
      this.store.setState({ workspaceId: workspace_id });
      return workspace_id;
    });
}

/** One for each signed-in user. */
export const userAccount = signedInService({ create: ({ api }) => new Account(api) });
