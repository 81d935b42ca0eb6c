import { useEffect, useRef } from "react";
import { useLatest } from "@/common/load/useLatest";
import { viewing } from "@/common/navigation/viewing";
import { Timer } from "@/core/timer";
import { announce } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { selectRows } from "@/timeline/rows/rowsStore";
import type { TailItem } from "../rows/timelineItem";
import { outboxFailText } from "../session/chatErrorText";
import { RunNews } from "./runNews";
import { unsentNews } from "./unsentNews";

/** Lets a request that a rule answers at once pass, and a screen reader name what has the focus first. */
const SETTLE_MS = 500;

/**
 * Has a screen reader say what changes in the chat on screen. Notifications say it of all others.
 * `caughtUp`: the chat shows what had happened before it was opened.
 */
export function useSpokenNews(
  sessionId: string,
  tail: readonly TailItem[],
  caughtUp: boolean,
): void {
  const { stores, runtime } = useServices();
  const translator = useT();
  const latest = useLatest(translator);

  useEffect(() => {
    if (!caughtUp) return;
    const rows = () => selectRows(sessionId)(stores.rows.getState());
    const news = new RunNews(rows());
    const timer = new Timer(runtime.scheduler);
    const tell = () => {
      for (const text of news.since(rows(), latest.current)) say(sessionId, text);
    };
    const leave = stores.rows.subscribe(() => {
      if (!timer.waiting) timer.start(SETTLE_MS, tell);
    });
    return () => {
      leave();
      timer.stop();
    };
  }, [stores, runtime, latest, sessionId, caughtUp]);

  const before = useRef(tail);
  useEffect(() => {
    for (const entry of unsentNews(tail, before.current)) {
      say(sessionId, outboxFailText(entry, translator));
    }
    before.current = tail;
  }, [tail, translator, sessionId]);
}

function say(sessionId: string, text: string): void {
  // Also from beneath a sheet or a preview: where notifications are off, nothing else tells of it.
  const isHere = viewing.getViewingRef() === `session:${sessionId}`;
  if (isHere && viewing.isAppActive()) announce(text);
}
