import type { OperationSpec } from "@/core/contract/operations";

/** The catalogue's "/v1/sessions/{session_id}:fork" as the router writes it. */
export function routePath(path: string): string {
  return path.replaceAll(":", "\\:").replace(/\{(\w+)\}/g, ":$1");
}

/** Fixed words before actions on a resource, and these before the bare resource, which would match all. */
export function bySpecificity(a: OperationSpec, b: OperationSpec): number {
  const [left, right] = [rank(a.path), rank(b.path)];
  return left < right ? -1 : left > right ? 1 : 0;
}

const rank = (path: string) => path.replace(/\{\w+\}(?=\/|$)/g, "~~").replace(/\{\w+\}/g, "~");
