import { useRef, useState } from "react";
import { useLatest } from "./useLatest";

/**
 * For a choice that shows before it is saved. Who chooses again meanwhile sees only what they chose
 * last, and so does the service: it gets one choice after another, without those in between. `choice`
 * is nothing once all is saved. `save` tells of its failures itself.
 */
export function useChoice<T>(save: (choice: T) => Promise<unknown>): {
  choice: T | undefined;
  choose(choice: T): void;
} {
  const [choice, setChoice] = useState<T>();
  const latest = useLatest(save);
  const waiting = useRef<{ choice: T }>(undefined);
  const saving = useRef(false);
  const saveAll = async () => {
    saving.current = true;
    while (waiting.current) {
      const next = waiting.current;
      waiting.current = undefined;
      await latest.current(next.choice);
    }
    saving.current = false;
    setChoice(undefined);
  };
  const choose = (next: T) => {
    waiting.current = { choice: next };
    setChoice(() => next);
    if (!saving.current) void saveAll();
  };
  return { choice, choose };
}
