import { createStore } from "zustand/vanilla";

/**
 * Counts the schedules that were saved or deleted only after the user had left their sheet. The list
 * beneath loads when the user comes back to it, which is too early for such a change, so it loads again
 * when this number rises.
 */
export const lateChanges = createStore(() => 0);

export const countLateChange = () => lateChanges.setState((count) => count + 1, true);
