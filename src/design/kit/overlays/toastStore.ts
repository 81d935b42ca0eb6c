import { createStore } from "zustand/vanilla";
import { announceAlert } from "../../layers/announceAlert";

export type ToastMessage = {
  id: number;
  message: string;
  /** For the eye alone, since a screen reader is told in another way. */
  silent?: boolean;
};

const SHOWN_MS = 2200;

/** The app's one toast; a `ToastHost` draws it. */
export const toast = createStore<ToastMessage | null>(() => null);

let lastId = 0;
let hiding: ReturnType<typeof setTimeout> | undefined;

/** Shows a translated text for a moment, in place of the one before it. */
export function showToast(message: string, { silent }: Pick<ToastMessage, "silent"> = {}) {
  lastId += 1;
  toast.setState({ id: lastId, message, silent }, true);
  if (!silent) announceAlert(message);
  clearTimeout(hiding);
  hiding = setTimeout(() => toast.setState(null, true), SHOWN_MS);
}
