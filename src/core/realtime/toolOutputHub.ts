import type { RealtimeErrorData, RealtimeEvent } from "../contract/frames";

/** Where the live output of single tool calls will be followed. It watches none yet, so it claims nothing. */
export type ToolOutputHub = {
  onConnected(): void;
  onEvent(event: RealtimeEvent): void;
  /** True when the error answered one of the hub's own frames. */
  onError(frameId: string | undefined, error: RealtimeErrorData): boolean;
};

export function createToolOutputHub(): ToolOutputHub {
  return {
    onConnected() {},
    onEvent() {},
    onError: () => false,
  };
}
