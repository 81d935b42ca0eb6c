import { pick, side, useSpec } from "@/design";

/** The space at either side of the chat. */
export const useGutter = (): number | undefined =>
  side(pick(useSpec("chat-stream")).root.padding, 1);
