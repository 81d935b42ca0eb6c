import { useEffect, useRef } from "react";
import type { LoadState } from "./useLoadState";

/**
 * Loads again whenever `occasion` changes: a value that says the data may be out of date, such as a
 * revision. The data stay meanwhile. Nothing happens on mount, or when the load has just begun with
 * other parameters, since it runs by itself then.
 */
export function useReloadOnChange(
  { reload }: Pick<LoadState<unknown>, "reload">,
  occasion: string | number | boolean | undefined,
): void {
  const last = useRef({ reload, occasion });
  useEffect(() => {
    const before = last.current;
    last.current = { reload, occasion };
    if (before.reload === reload && before.occasion !== occasion) void reload();
  }, [reload, occasion]);
}
