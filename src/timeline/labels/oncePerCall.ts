import type { ToolPayload } from "../payloads";

/**
 * Reads each tool call only once: a turn's rows are made anew with every event, and long shell
 * commands take time to read. A call that got news is another object.
 */
export function oncePerCall<T extends object>(
  read: (tool: ToolPayload) => T,
): (tool: ToolPayload) => T {
  const known = new WeakMap<ToolPayload, T>();
  return (tool) => {
    const before = known.get(tool);
    if (before) return before;
    const value = read(tool);
    known.set(tool, value);
    return value;
  };
}
