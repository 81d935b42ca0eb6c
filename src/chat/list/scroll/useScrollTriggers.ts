import { type RefObject, useEffect, useRef } from "react";
import { useStore } from "zustand";
import { useNavigation } from "@/common/navigation/useNavigation";
import { selectOutbox } from "@/core/outbox/outbox";
import { useServices } from "@/services/useServices";
import { takeNew } from "./following";
import type { TimelineHandle } from "./timelineHandle";

/** Rows have to be measured before the list can find one. */
const JUMP_DELAY_MS = 250;

/** Takes the list to a row that was asked for, and to a message just sent. */
export function useScrollTriggers(
  timelineRef: RefObject<TimelineHandle | null>,
  sessionId: string,
  jump: string | undefined,
): void {
  const { outbox } = useServices();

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
}
