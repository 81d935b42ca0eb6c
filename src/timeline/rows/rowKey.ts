/** The key of a display row, and of the live items that are drawn among the rows. */
export function rowKey(turnId: string | number, kind: string, id: string | number): string {
  return `${turnId}:${kind}:${id}`;
}

/** The turn id of a turn that only this client knows. */
export function localTurnId(id: string): string {
  return `local-${id}`;
}
