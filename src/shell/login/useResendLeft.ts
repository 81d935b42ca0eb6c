import { useEffect, useState } from "react";
import { resendLeft } from "@/services/signin/loginView";

const TICK_MS = 250;

/** Seconds until a code may be sent again, counting down. */
export function useResendLeft(sentAt: number | null): number {
  const [now, setNow] = useState(() => Date.now());
  // After a pause the last look at the clock is older than the new code.
  const left = resendLeft(sentAt, Math.max(now, sentAt ?? 0));
  const counting = left > 0;
  useEffect(() => {
    if (!counting) return;
    const timer = setInterval(() => setNow(Date.now()), TICK_MS);
    return () => clearInterval(timer);
  }, [counting]);
  return left;
}
