/** One or two letters that stand for a person. */
export function avatarInitials(name?: string, email?: string): string {
  const words = (name ?? "").split(/\s+/).filter(Boolean).slice(0, 2);
  // Spread, since a character may be two units long.
  const [first, second] = words.map((word) => [...word][0]);
  const letters = `${first ?? ""}${second ?? ""}` || ([...(email ?? "").trim()][0] ?? "U");
  return letters.toUpperCase();
}
