import { type RefObject, useEffect, useRef } from "react";
import { useStore } from "zustand";
import { useNavigation } from "@/common/navigation/useNavigation";
import { selectOutbox } from "@/core/outbox/outbox";
import { useServices } from "@/services/useServices";
import { selectRows } from "@/timeline/rows/rowsStore";
import { pendingApprovals, takeNew } from "./following";
import type { TimelineHandle } from "./timelineHandle";

/** Rows have to be measured before the list can find one. */
const JUMP_DELAY_MS = 250;

/** Takes the list to a row that was asked for, to a message just sent, and to a question for the user. */
export function useScrollTriggers(
  timelineRef: RefObject<TimelineHandle | null>,
  sessionId: string,
  jump: string | undefined,
): void {
  const { outbox, stores } = useServices();

  const navigation = useNavigation();
  useEffect(() => {
    if (!jump) return;
    const timer = setTimeout(() => {
      timelineRef.current?.scrollToKey(jump);
      // So that the next jump to the same row is a change again.
      navigation.setParams({ jump: undefined });
    }, JUMP_DELAY_MS);
    return () => clearTimeout(timer);
  }, [timelineRef, navigation, jump]);

  const sent = useRef(new Set<string>());
  const unsent = useStore(outbox.store, selectOutbox(sessionId));
  useEffect(() => {
    const ids = unsent.map((entry) => entry.clientMsgId);
    if (takeNew(sent.current, ids)) timelineRef.current?.scrollToEnd();
  }, [timelineRef, unsent]);

  const asked = useRef(new Set<string>());
  const questions = useStore(stores.rows, (state) =>
    pendingApprovals(selectRows(sessionId)(state)),
  );
  useEffect(() => {
    // Not an older one that became the newest, as another device has answered: it may be under a finger.
    const keys = questions.split("\n").filter(Boolean);
    if (takeNew(asked.current, keys)) timelineRef.current?.scrollToEnd(false);
  }, [timelineRef, questions]);
}
