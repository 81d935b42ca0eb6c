import { beforeEach } from "vitest";
import { toast } from "@/design/kit/overlays/toastStore";

/**
 * Called once in a test's file, it gives the text that a toast has shown last in the present test. The
 * toast itself is gone after two seconds of real time, which a busy machine may need to get that far.
 */
export function watchToast(): () => string | undefined {
  let last: string | undefined;
  beforeEach(() => {
    last = undefined;
    return toast.subscribe((shown) => {
      if (shown) last = shown.message;
    });
  });
  return () => last;
}
