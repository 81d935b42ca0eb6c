import { createStore } from "zustand/vanilla";

/**
 * Counts the changes that ended after their sheet had been left. The list beneath has loaded on its
 * return by then, without them.
 */
export const lateChanges = createStore(() => 0);

export const countLateChange = () => lateChanges.setState((count) => count + 1, true);
