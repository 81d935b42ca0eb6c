import { createStore, type StoreApi } from "zustand/vanilla";
import type { ApiClient } from "@/core/api/apiClient";
import type { AssistantStatus } from "@/core/contract/assistant";
import type { ScopeConfig } from "@/core/contract/config";
import { type Keyed, keyed, withKey, withoutKey } from "@/core/keyed";
import type { UserConfig } from "@/data/account/userConfig";
import { applyChanges, type ConfigChange } from "./configChanges";

export type AssistantView = "chat" | "history";

/** How the reader has decided about a change. */
export type Decision = "busy" | "ok" | "cancel";

/** What the session's rows don't hold: a question on its way, or why there will be no answer. */
type PendingItem = {
  clientMsgId: string;
  /** Of a refused question: how many of those in the log were asked before. */
  after?: number;
} & ({ question: string } | { unavailable: AssistantStatus });

export const isUnplaced = (item: PendingItem): boolean =>
  "unavailable" in item && item.after === undefined;

export type AssistantChatState = {
  view: AssistantView;
  status?: AssistantStatus;
  /** The session that questions go to. Unknown at first; empty when the next question begins one. */
  current?: string;
  /** An earlier chat that is shown in its place. */
  viewed?: string;
  draft: string;
  pending: readonly PendingItem[];
  /** The latest question in the current chat, as long as it may still be answered. */
  asked?: string;
  /** A question is on its way to the service. */
  sending: boolean;
  resetting: boolean;
  decisions: Keyed<Decision>;
};

/** What goes on in the open sheet. Failures are the caller's to tell. */
export class AssistantChat {
  readonly store: StoreApi<AssistantChatState>;
  /** Raised by a new chat: what was asked before it no longer counts. */
  private generation = 0;
  /** The question whose call failed last. It may have arrived: under its own id it then counts once. */
  private failed?: { question: string; clientMsgId: string };

  constructor(
    private readonly api: ApiClient,
    private readonly newId: () => string,
    view: AssistantView = "chat",
  ) {
    this.store = createStore<AssistantChatState>(() => ({
      view,
      draft: "",
      pending: [],
      sending: false,
      resetting: false,
      decisions: keyed(),
    }));
  }

  /** The service hasn't taken the last question yet, or a new chat is about to begin. */
  private get busy(): boolean {
    const { sending, resetting } = this.store.getState();
    return sending || resetting;
  }

  loadStatus = async (): Promise<void> => {
    const { generation } = this;
    const status = await this.api.call("assistant.GetStatus", {});
    if (generation !== this.generation) return;
    this.store.setState(({ current = status.session_id }) => ({ status, current }));
  };

  setDraft = (draft: string): void => this.store.setState({ draft });

  askDraft = async (): Promise<void> => {
    if (this.busy) return;
    const { draft } = this.store.getState();
    this.setDraft("");
    await this.ask(draft);
  };

  /** A question that isn't taken goes back to where it was typed, unless something new stands there. */
  ask = async (text: string): Promise<void> => {
    const question = text.trim();
    if (question === "" || this.busy) return;
    const clientMsgId = this.failed?.question === question ? this.failed.clientMsgId : this.newId();
    this.failed = undefined;
    const { generation } = this;
    this.store.setState(({ pending }) => ({
      view: "chat",
      viewed: undefined,
      sending: true,
      asked: clientMsgId,
      pending: [...pending, { clientMsgId, question }],
    }));
    try {
      const params = { question, client_msg_id: clientMsgId };
      const { session_id, status } = await this.api.call("assistant.Ask", params);
      if (generation !== this.generation) return;
      this.store.setState((state) => ({
        sending: false,
        current: session_id ?? state.current,
        status: status ?? state.status,
      }));
      if (status && !status.available) {
        this.endWaiting(clientMsgId);
        this.store.setState(({ pending }) => ({
          pending: [...pending, { clientMsgId, unavailable: status }],
        }));
      }
    } catch (error) {
      if (generation === this.generation) this.failed = { question, clientMsgId };
      this.endWaiting(clientMsgId);
      this.store.setState(({ draft, pending, sending }) => ({
        draft: draft.trim() === "" ? question : draft,
        pending: pending.filter((item) => item.clientMsgId !== clientMsgId),
        sending: sending && generation !== this.generation,
      }));
      throw error;
    }
  };

  /** The question has no answer to wait for any more. */
  endWaiting = (clientMsgId: string): void => {
    if (this.store.getState().asked === clientMsgId) this.store.setState({ asked: undefined });
  };

  /** A refused question never gets into the log: it stays behind as many questions as that holds now. */
  placeRefused = (after: number): void => {
    const { pending } = this.store.getState();
    const refused = pending.filter(isUnplaced).map(({ clientMsgId }) => clientMsgId);
    const place = (item: PendingItem) =>
      refused.includes(item.clientMsgId) ? { ...item, after } : item;
    this.store.setState({ pending: pending.map(place) });
  };

  newChat = async (): Promise<void> => {
    if (this.store.getState().resetting) return;
    this.store.setState({ resetting: true });
    const status = await this.api.call("assistant.Reset", {}).finally(() => {
      this.store.setState({ resetting: false });
    });
    this.generation += 1;
    this.failed = undefined;
    this.store.setState({
      view: "chat",
      status,
      current: status.session_id ?? "",
      viewed: undefined,
      pending: [],
      asked: undefined,
      sending: false,
      decisions: keyed(),
    });
  };

  toggleHistory = (): void =>
    this.store.setState(({ view }) => ({ view: view === "chat" ? "history" : "chat" }));

  /** Shows a chat; without an id, the current one. */
  show = (sessionId?: string): void =>
    this.store.setState(({ current }) => ({
      view: "chat",
      viewed: sessionId === current ? undefined : sessionId,
    }));

  cancel = (key: string): void => this.decide(key, "cancel");

  /** Makes the changes that the reader has `seen` beside this record. */
  apply = async (
    key: string,
    changes: readonly ConfigChange[],
    config: Pick<UserConfig, "change" | "read">,
    seen: ScopeConfig,
  ): Promise<void> => {
    this.decide(key, "busy");
    try {
      const [first, ...more] = changes;
      if (first?.key === "byok_fallback_to_platform" && more.length === 0) {
        await this.api.call("account.SetByokFallback", { enabled: first.to === "true" });
      } else {
        await config.change(applyChanges(changes), seen);
      }
      this.decide(key, "ok");
    } catch (error) {
      this.store.setState(({ decisions }) => ({ decisions: withoutKey(decisions, key) }));
      throw error;
    } finally {
      // The next try starts from the settings as they are now. If they can't be read, the record from
      // before stays.
      await config.read().catch(() => {});
    }
  };

  private decide(key: string, decision: Decision): void {
    this.store.setState(({ decisions }) => ({ decisions: withKey(decisions, key, decision) }));
  }
}
