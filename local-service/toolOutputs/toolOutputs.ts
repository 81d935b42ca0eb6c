import type { RealtimeEvent, ToolOutputChunk, ToolOutputRef } from "@/core/contract/frames";

type Output = { ref: ToolOutputRef; text: string; ended: boolean };
type Listener = (event: RealtimeEvent) => void;

/** The next piece comes twice; the next request is answered that outputs can't be streamed. */
export type OutputTrouble = "repeat" | "unsupported";

/** What the agent's commands have written since the service started. */
export class ToolOutputs {
  /** How far somebody confirmed an output, in bytes. */
  readonly acks = new Map<string, number>();
  private readonly troubles: OutputTrouble[] = [];
  private readonly outputs = new Map<string, Output>();
  private readonly listeners: Listener[] = [];

  trouble(wanted: OutputTrouble): void {
    this.troubles.push(wanted);
  }

  /** Whether this goes wrong now; once for each time that it was asked for. */
  takeTrouble(wanted: OutputTrouble): boolean {
    const at = this.troubles.indexOf(wanted);
    if (at >= 0) this.troubles.splice(at, 1);
    return at >= 0;
  }

  listen(listener: Listener): void {
    this.listeners.push(listener);
  }

  open(ref: ToolOutputRef): void {
    this.outputs.set(toolOutputKey(ref), { ref, text: "", ended: false });
  }

  write(ref: ToolOutputRef, data: string): void {
    const output = this.outputs.get(toolOutputKey(ref));
    if (!output || output.ended) return;
    const offset = Buffer.byteLength(output.text);
    output.text += data;
    this.tell(ref, { tool_call_id: ref.tool_call_id, offset, data });
  }

  end(ref: ToolOutputRef): void {
    const output = this.outputs.get(toolOutputKey(ref));
    if (!output || output.ended) return;
    output.ended = true;
    const offset = Buffer.byteLength(output.text);
    this.tell(ref, { tool_call_id: ref.tool_call_id, offset, data: "", ended: true });
  }

  /** A turn that ends takes its commands with it. */
  endAll(sessionId: string): void {
    for (const { ref } of this.outputs.values()) if (ref.session_id === sessionId) this.end(ref);
  }

  /** All that there is so far; nothing for a call that isn't known. */
  snapshot(ref: ToolOutputRef): RealtimeEvent | undefined {
    const output = this.outputs.get(toolOutputKey(ref));
    if (!output) return undefined;
    const { text, ended } = output;
    const chunk = { tool_call_id: ref.tool_call_id, offset: 0, data: text, snapshot: true };
    return outputEvent(ref, ended ? { ...chunk, ended } : chunk);
  }

  private tell(ref: ToolOutputRef, chunk: ToolOutputChunk): void {
    for (const listener of this.listeners) listener(outputEvent(ref, chunk));
  }
}

export function toolOutputKey({ session_id, tool_call_id }: ToolOutputRef): string {
  return `${session_id} ${tool_call_id}`;
}

function outputEvent({ session_id }: ToolOutputRef, payload: ToolOutputChunk): RealtimeEvent {
  return { stream: "tool_output", session_id, type: "tool_output", payload };
}
