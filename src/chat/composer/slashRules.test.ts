import { expect, test } from "vitest";
import type { SlashCommand } from "@/core/contract/slashCommand";
import { filterSlash, slashInsert, slashQuery, slashReason, slashSource } from "./slashRules";

const command = (fields: Partial<SlashCommand>): SlashCommand => ({
  name: "review",
  available: true,
  source: "builtin",
  kind: "builtin",
  ...fields,
});

test.each([
  ["/", ""],
  ["/Re:view", "Re:view"],
  ["/review ", undefined],
  ["/review\n", undefined],
  ["see /review", undefined],
  ["", undefined],
])("“%s” looks for %s", (text, query) => {
  expect(slashQuery(text)).toBe(query);
});

test("names hold the query anywhere and in any case; what can’t be used comes last", () => {
  const commands = ["Preview", "re-do", "plan", "review"].map((name, index) =>
    command({ name, available: index > 0 }),
  );
  const names = filterSlash(commands, "RE").map(({ name }) => name);
  expect(names).toEqual(["re-do", "review", "Preview"]);
  expect(filterSlash(commands, "")).toHaveLength(4);
});

test.each([
  [{}, "/review "],
  [{ insert_text: "" }, "/review "],
  [{ insert_text: "Review it" }, "Review it"],
  [{ available: false }, undefined],
  [{ kind: "mcp_server" }, undefined],
])("%o inserts %s", (fields, text) => {
  expect(slashInsert(command(fields))).toBe(text);
});

test("where a command comes from, and why it can’t be used", () => {
  const machine = { source: "exec_machine" };
  const sources = [machine, { ...machine, source_machine_name: "Shed" }, { source: "moon" }];
  expect(sources.map((fields) => slashSource(command(fields)))).toEqual([
    "This device",
    "Shed",
    "Built-in",
  ]);
  expect(["source_offline", "shadowed", "constructor", undefined].map(slashReason)).toEqual([
    "Source machine is offline",
    ...Array(3).fill("Not available in this session"),
  ]);
});
