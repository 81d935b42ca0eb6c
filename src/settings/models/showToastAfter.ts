import { showToast, toast } from "@/design/kit/overlays/toastStore";

/**
 * Shows the text once no toast says `failure` any more. Of changes that follow each other quickly one
 * may fail, and nobody could read that if the next one's success took its place.
 */
export function showToastAfter(failure: string, text: string): void {
  const isRead = () => toast.getState()?.message !== failure;
  if (isRead()) {
    showToast(text);
    return;
  }
  const stop = toast.subscribe(() => {
    if (!isRead()) return;
    stop();
    showToast(text);
  });
}
