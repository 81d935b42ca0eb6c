import { expect, test } from "vitest";
import { Command } from "./Command";

test("on phones each line begins from the left, and the hyphens of options hold together", () => {
  const shown = String(
    Command({ children: "git-lfs --dry-run -n\n-x \u05D0 -- \u202E-y\n# --- a" }),
  );
  const visible = shown.replaceAll("\u2060", "+").replaceAll("\u200E", ">");
  expect(visible).toBe(">git-lfs -+-+dry-run -+n\n>-+x \u05D0 -+-+ \uFFFD-y\n># --- a");
});
