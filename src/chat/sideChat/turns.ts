import type { SideChatEvent, SideChatHistory, SideChatTurn } from "@/core/contract/sideChat";

/** A turn as this client holds it. */
export type SideTurn = SideChatTurn & {
  attempt: number;
  /** Why the question couldn't be sent: whatever was thrown. */
  failure?: unknown;
};

/** A service may leave out a 0. */
export const heldTurn = (told: SideChatTurn): SideTurn => ({ attempt: 0, ...told });

const HISTORY_LENGTH = 100;

export const turnActive = (turn: SideChatTurn | undefined): boolean =>
  turn?.state === "queued" || turn?.state === "streaming";

export function applyEvent(turn: SideTurn, event: SideChatEvent): SideTurn {
  const { attempt, kind } = event;
  // A late event doesn't reopen an attempt that has ended.
  if (attempt === turn.attempt && !turnActive(turn)) return turn;
  const now = atAttempt(turn, attempt);
  switch (kind) {
    case "started":
      return { ...now, state: "streaming" };
    case "delta":
      return { ...now, state: "streaming", output: (now.output ?? "") + (event.text ?? "") };
    case "tool": {
      const step = event.tool_summary || event.tool_name || "tool";
      return { ...now, state: "streaming", tool_steps: [...(now.tool_steps ?? []), step] };
    }
    case "completed":
    case "stopped":
      return { ...now, state: kind, output: event.text || now.output };
    case "failed":
      return {
        ...now,
        state: kind,
        error_code: event.error_code ?? now.error_code,
        error_message: event.error_message ?? now.error_message,
      };
    default:
      return now;
  }
}

/** A new attempt begins without what the one before has left. */
function atAttempt(turn: SideTurn, attempt: number): SideTurn {
  if (attempt <= turn.attempt) return turn;
  const { output, tool_steps, error_code, error_message, failure, ...kept } = turn;
  return { ...kept, attempt };
}

/** Lays over a turn what the service says of it, unless that is older. */
export function mergeTurn(turn: SideTurn, told: SideTurn | undefined): SideTurn {
  if (told?.turn_id !== turn.turn_id || told.attempt < turn.attempt) return turn;
  if (told.attempt === turn.attempt && turnActive(told)) {
    if (!turnActive(turn)) return turn;
    // More of the answer has come since the service said this.
    if ((turn.output ?? "").length > (told.output ?? "").length) return turn;
  }
  return { ...atAttempt(turn, told.attempt), ...told };
}

/** What the service is told of the conversation so far. Only whole answers count. */
export function historyOf(turns: readonly SideChatTurn[]): SideChatHistory {
  const entries = turns.flatMap(({ input, output, state }) => {
    const isWhole = state === "completed" || state === "stopped";
    return [
      ...(input ? [{ role: "user", text: input } as const] : []),
      ...(output && isWhole ? [{ role: "assistant", text: output } as const] : []),
    ];
  });
  return entries.slice(-HISTORY_LENGTH);
}
