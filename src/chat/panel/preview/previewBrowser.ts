import { createStore, type StoreApi } from "zustand/vanilla";
import { dispAddr } from "@/common/format/dispAddr";
import { originOf } from "@/common/webView/pageRules";
import type { PageLocation } from "@/common/webView/webViewProps";
import type { ApiClient } from "@/core/api/apiClient";
import type { Scheduler } from "@/core/ports";
import {
  type LocalTarget,
  localTarget,
  logicalUrl,
  normAddress,
  portAddress,
} from "../../session/addresses";
import { NO_PORTS, type Ports } from "./ports";

export type PreviewPhase = "opening" | "preparing" | "web" | "fail" | "block" | "noproject";

export type PreviewState = {
  /** The project's ports that are this session's or nobody's; absent until they have loaded. */
  ports?: Ports;
  /** What the tunnel is opened for. */
  target?: string;
  /** The local address of the page on screen. */
  shown?: string;
  /** What the address field holds. */
  text: string;
  phase: PreviewPhase;
  /** Every opening gives the web view a new page and a new history. */
  tunnel?: { url: string; opening: number };
  /** Why the ports didn't load or the last opening failed; absent when it was the page that failed. */
  failure?: unknown;
  progress: number;
  canGoBack: boolean;
  canGoForward: boolean;
};

/** How long after a page's 503 the tunnel is opened anew, and how often. */
const RETRY_MS = 15_000;
const MOST_RETRIES = 2;

/** Pages that lead on so often, each so soon after the last, send each other round in circles. */
const MOST_STEPS = 10;
const STEP_MS = 5000;

/** One browser for the pages that a session's computer serves. */
export class PreviewBrowser {
  readonly store: StoreApi<PreviewState>;
  private projectId: string | undefined;
  private openings = 0;
  private retries = 0;
  private loadFailed = false;
  /** How often pages have led on without a rest, and when they last did. */
  private steps = { count: 0, at: 0 };
  private retryTimer: unknown;
  /** Somebody is writing an address, which no page that arrives meanwhile may replace. */
  private typing = false;
  /** What stood in the address field when it got the focus. */
  private found = "";

  constructor(
    private readonly api: ApiClient,
    private readonly scheduler: Pick<Scheduler, "now" | "setTimeout" | "clearTimeout">,
    private readonly sessionId: string,
    url?: string,
  ) {
    this.store = createStore(() => ({
      target: url,
      shown: url,
      text: dispAddr(url),
      phase: "opening",
      progress: 0,
      canGoBack: false,
      canGoForward: false,
    }));
  }

  /** Shows the pages of a project's computer until the returned function is called. */
  follow(projectId: string | undefined): () => void {
    this.projectId = projectId;
    void this.open();
    return () => {
      this.openings += 1;
      this.cancelRetry();
    };
  }

  /** All ports of the project, absent while they load. The first of them opens, unless a page does. */
  setPorts(previews: Ports | undefined, failure?: unknown): void {
    const isOurs = (id?: string) => id === undefined || id === this.sessionId;
    const ports = previews?.filter(({ session_id }) => isOurs(session_id));
    this.store.setState({ ports });
    if (this.store.getState().target !== undefined) return;
    const [first] = ports ?? NO_PORTS;
    if (first) this.show(portAddress(first.port));
    else this.store.setState({ phase: failure === undefined ? "opening" : "fail", failure });
  }

  setText = (text: string): void => {
    this.typing = true;
    this.store.setState({ text });
  };

  /** The address field has the focus. */
  enterText = (): void => {
    this.typing = true;
    this.found = this.store.getState().text;
  };

  /** It has lost the focus. */
  leaveText = (): void => {
    this.typing = false;
    const { text, shown } = this.store.getState();
    if (text === this.found) this.store.setState({ text: dispAddr(shown) });
  };

  /** Goes to what was typed. Answers false when that is no address of the web. */
  submit = (): boolean => {
    const { text, shown } = this.store.getState();
    const entry = normAddress(text);
    if (entry === undefined) this.store.setState({ text: dispAddr(shown) });
    else if ("err" in entry) return false;
    else this.goTo(entry.url);
    return true;
  };

  /** Goes where a page leads on the same computer. */
  followLink = (url: string): void => {
    const { count, at } = this.steps;
    const now = this.scheduler.now();
    this.steps = { count: now - at < STEP_MS ? count + 1 : 1, at: now };
    if (this.steps.count > MOST_STEPS) this.pageFailed();
    else this.show(url);
  };

  /** The page that the port shows already stays where it is. */
  choosePort = (port: number): void => {
    const url = portAddress(port);
    if (url !== this.store.getState().target) {
      this.goTo(url);
      return;
    }
    this.retries = 0;
    this.store.setState({ shown: url, text: dispAddr(url) });
  };

  reload = (): void => {
    const { shown, target } = this.store.getState();
    if (shown !== undefined && shown !== target) this.store.setState({ target: shown });
    this.retryNow();
  };

  retryNow = (): void => {
    this.retries = 0;
    this.cancelRetry();
    void this.open();
  };

  loadStarted = (): void => {
    this.loadFailed = false;
  };

  loadProgressed = (progress: number): void => this.store.setState({ progress });

  loadEnded = (): void => {
    if (this.loadFailed) {
      this.store.setState({ progress: 1 });
      return;
    }
    this.retries = 0;
    this.store.setState({ progress: 1, phase: "web" });
  };

  httpFailed = (status: number, url: string | undefined): void => {
    const [origin, tunnel] = [originOf(url), this.tunnelOrigin];
    if (origin !== undefined && tunnel !== undefined && origin !== tunnel) return;
    if (status < 500) return;
    if (status === 503 && this.retries < MOST_RETRIES) {
      this.loadFailed = true;
      this.store.setState({ phase: "preparing" });
      this.retryLater();
    } else this.pageFailed();
  };

  pageFailed = (): void => {
    this.loadFailed = true;
    this.store.setState({ phase: "fail", failure: undefined });
  };

  moved = ({ url, canGoBack, canGoForward }: PageLocation): void => {
    const target = localTarget(this.store.getState().target);
    const isTunnel = this.tunnelOrigin !== undefined && originOf(url) === this.tunnelOrigin;
    const shown = target && isTunnel ? logicalUrl(url, target.port) : undefined;
    this.store.setState({ canGoBack, canGoForward });
    if (shown !== undefined) this.tellAddress(shown);
  };

  get tunnelOrigin(): string | undefined {
    return originOf(this.store.getState().tunnel?.url);
  }

  /** A fresh address at which the system's browser finds the page on screen; nothing without one. */
  async outsideAddress(): Promise<string | undefined> {
    const { shown, target } = this.store.getState();
    const address = shown ?? target;
    const local = localTarget(address);
    if (!local || this.projectId === undefined) return address;
    return (await this.openSite(this.projectId, local)).url;
  }

  /** Whether the page on screen can't be reached from outside for want of a project. */
  get lacksProject(): boolean {
    const { shown, target } = this.store.getState();
    return this.projectId === undefined && localTarget(shown ?? target) !== undefined;
  }

  /** Goes where the user wants. */
  private goTo(url: string): void {
    this.typing = false;
    this.show(url);
  }

  private show(url: string): void {
    this.store.setState({ target: url });
    this.tellAddress(url);
    this.retryNow();
  }

  private tellAddress(shown: string): void {
    this.store.setState(({ text }) => ({ shown, text: this.typing ? text : dispAddr(shown) }));
  }

  private async open(): Promise<void> {
    this.openings += 1;
    const opening = this.openings;
    const { target } = this.store.getState();
    if (target === undefined) return;
    const local = localTarget(target);
    const fresh = { tunnel: undefined, failure: undefined, canGoBack: false, canGoForward: false };
    if (!local || this.projectId === undefined) {
      this.store.setState({ ...fresh, phase: local ? "noproject" : "block" });
      return;
    }
    this.store.setState({ ...fresh, phase: "opening" });
    try {
      const { url, tunnel_state } = await this.openSite(this.projectId, local);
      if (opening !== this.openings) return;
      this.loadFailed = false;
      const phase = tunnel_state === "preparing" ? "preparing" : "web";
      this.store.setState({ tunnel: { url, opening }, progress: 0, phase });
    } catch (failure) {
      if (opening === this.openings) this.store.setState({ phase: "fail", failure });
    }
  }

  /** Query and fragment may hold secrets: the page gets them, and the call, which may be logged, doesn't. */
  private async openSite(project_id: string, { port, path, rest }: LocalTarget) {
    const site = { project_id, port, path, frame: false };
    const { url, tunnel_state } = await this.api.call("preview.OpenSite", site);
    return { url: url + (url.includes("?") ? rest.replace(/^\?/, "&") : rest), tunnel_state };
  }

  private retryLater(): void {
    this.cancelRetry();
    this.retryTimer = this.scheduler.setTimeout(() => {
      this.retries += 1;
      void this.open();
    }, RETRY_MS);
  }

  private cancelRetry(): void {
    this.scheduler.clearTimeout(this.retryTimer);
  }
}
