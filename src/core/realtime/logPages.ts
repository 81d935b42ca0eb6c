import { AbortFlag } from "../api/abortFlag";
import type { ApiClient } from "../api/apiClient";
import type { FetchMessagesResponse } from "../contract/messaging";
import type { AbortSignalLike, Scheduler } from "../ports";

const LARGEST_PAGE = 500;
const SMALLEST_PAGE = 25;
/** A request may hang for long, and until it ends the session's log stands still. */
const PAGE_TIMEOUT_MS = 60_000;
/** After a page that came so quickly, one twice as long will come in time too. */
const QUICK_PAGE_MS = 15_000;
/** Pages that are asked for before their turn. */
const AHEAD = 3;

type EarlyPage = { page: Promise<FetchMessagesResponse | undefined>; request: AbortFlag };

type Ports = {
  api: ApiClient;
  scheduler: Scheduler;
  /** The last event of a session's log, as far as its record tells. */
  lastSeqOf(sessionId: string): number | undefined;
};

/**
 * Fetches the pages of a session's log. The log has no holes, so it is known where the next pages
 * begin, and they are on their way while the one before is awaited.
 */
export class LogPages {
  /** Shrinks while pages don't come in time, or a slow network would never get through a long log. */
  private size = LARGEST_PAGE;
  /** The line is too slow for several pages at once: they would all be late. */
  private oneByOne = false;
  /** By the backfill that they belong to, and by the number that they follow. */
  private readonly early = new WeakMap<AbortSignalLike, Map<number, EarlyPage>>();
  /** Backfills whose pages the service ends early, so that nobody knows where the next one begins. */
  private readonly unforeseen = new WeakSet<AbortSignalLike>();

  constructor(private readonly ports: Ports) {}

  /** The page after `sinceSeq`. `backfill` aborts when nobody will ask for the pages that follow. */
  async fetchSince(
    sessionId: string,
    sinceSeq: number,
    backfill: AbortSignalLike,
  ): Promise<FetchMessagesResponse> {
    const { scheduler } = this.ports;
    const early = this.early.get(backfill) ?? new Map<number, EarlyPage>();
    this.early.set(backfill, early);
    const page = early.get(sinceSeq)?.page ?? this.fetchInTurn(sessionId, sinceSeq, backfill);
    early.delete(sinceSeq);
    if (!this.oneByOne && !this.unforeseen.has(backfill)) {
      this.fetchAhead(sessionId, sinceSeq, backfill, early);
    }
    const late = scheduler.setTimeout(() => {
      this.oneByOne = true;
      this.giveUpEarly(backfill);
    }, QUICK_PAGE_MS);
    try {
      return (await page) ?? (await this.fetchInTurn(sessionId, sinceSeq, backfill));
    } finally {
      scheduler.clearTimeout(late);
    }
  }

  private async fetchInTurn(sessionId: string, sinceSeq: number, backfill: AbortSignalLike) {
    const { scheduler } = this.ports;
    const askedAt = scheduler.now();
    const page = await this.fetch(sessionId, sinceSeq, backfill, new AbortFlag(), () => {
      this.size = Math.max(SMALLEST_PAGE, Math.floor(this.size / 2));
    });
    const took = scheduler.now() - askedAt;
    if (took < QUICK_PAGE_MS) this.size = Math.min(LARGEST_PAGE, this.size * 2);
    if (took < QUICK_PAGE_MS / (AHEAD + 1)) this.oneByOne = false;
    return page;
  }

  /** One that fails is asked for again in its turn. */
  private fetchAhead(
    sessionId: string,
    sinceSeq: number,
    backfill: AbortSignalLike,
    early: Map<number, EarlyPage>,
  ): void {
    const lastSeq = this.ports.lastSeqOf(sessionId) ?? 0;
    for (let ahead = 1; ahead <= AHEAD; ahead += 1) {
      const since = sinceSeq + ahead * this.size;
      if (since >= lastSeq || early.has(since)) continue;
      const request = new AbortFlag();
      const page = this.fetch(sessionId, since, backfill, request).catch(() => undefined);
      early.set(since, { page, request });
    }
  }

  private giveUpEarly(backfill: AbortSignalLike): void {
    const early = this.early.get(backfill);
    for (const { request } of early?.values() ?? []) request.abort();
    early?.clear();
  }

  private async fetch(
    session_id: string,
    since_seq: number,
    backfill: AbortSignalLike,
    request: AbortFlag,
    onTimeout?: () => void,
  ): Promise<FetchMessagesResponse> {
    const { api, scheduler } = this.ports;
    const abort = () => request.abort();
    const limit = scheduler.setTimeout(() => {
      onTimeout?.();
      abort();
    }, PAGE_TIMEOUT_MS);
    if (backfill.aborted) abort();
    backfill.addEventListener("abort", abort);
    try {
      // The log is handed over number by number, so the events that an edit replaced belong to it.
      const query = { session_id, since_seq, limit: this.size, include_superseded: true };
      const page = await api.call("messaging.FetchMessages", query, { signal: request });
      if (page.has_more && (page.messages?.length ?? 0) < query.limit) {
        this.unforeseen.add(backfill);
        this.giveUpEarly(backfill);
      }
      return page;
    } finally {
      scheduler.clearTimeout(limit);
      backfill.removeEventListener("abort", abort);
    }
  }
}
