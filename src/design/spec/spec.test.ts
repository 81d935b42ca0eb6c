import { expect, test } from "vitest";
import { FAMILIES } from "../theme/families";
import { buildTheme } from "../theme/theme";
import { typography } from "../theme/typography";
import { type GroupName, spec } from "./spec";
import type { SpecText } from "./specBox";

/** What the views ask for, by group and variant. Most would draw nothing in its place. */
const ASKED: Record<GroupName, Record<string, string>> = {
  alert: { destructive: "title body button" },
  "appearance-tiles": { default: "tile label" },
  "attachment-tray": {
    default: "tile body thumb name caption remove",
    failed: "tile body thumb name caption remove",
  },
  button: {
    filled: "",
    "filled-pressed": "",
    secondary: "",
    "secondary-pressed": "",
    block: "",
    pill: "",
    "pill-small": "",
    "pill-outline": "",
    "nav-action": "",
    link: "",
    danger: "",
    disabled: "",
  },
  "changes-row": { default: "icon label chevron" },
  "chat-extras": {
    "map-trigger": "",
    "diff-lines": "command line",
    "rt-note": "",
    "rt-note-warn": "title text icon",
    "mail-meta": "key",
    "mail-body": "",
    "needs-card": "",
    attachment: "icon",
    sources: "avatar",
    shots: "shot",
    "source-chip": "letter",
    discarded: "head",
  },
  "chat-notice": { error: "title body text dismiss action icon", deck: "", intervention: "input" },
  "chat-stream": { default: "" },
  chip: { context: "", icon: "" },
  composer: { idle: "input send chip", running: "input send chip" },
  "composer-wrap": { default: "input row" },
  "context-menu": { default: "item label icon danger" },
  "diff-chip": { default: "name", list: "" },
  drawer: {
    default: "head brand label footer newButton logo account",
    item: "label icon",
    recent: "label icon",
  },
  "edit-box": { default: "input button note noteIcon actions" },
  "home-card": { section: "", task: "" },
  "home-composer": { default: "icon" },
  "home-dock": { default: "composer search", sessions: "composer search" },
  "home-today": {
    stat: "icon value",
    plate: "sumValue sumUnit stats",
    card: "spin name run nameIcon",
    ring: "center value label",
  },
  "icon-button": { default: "icon", pressed: "", badge: "badge" },
  "inline-card": { approval: "command actions" },
  "list-group": { card: "label rows", plain: "label", footer: "foot" },
  "list-row": {
    default: "icon title chevron",
    plain: "title",
    pressed: "",
    value: "value",
    subtitle: "sub",
    "sub-mono": "monoSub",
  },
  login: { default: "title icon actions or terms hero" },
  "login-field": { field: "label input", provider: "", primary: "" },
  markdown: { default: "paragraph code list item" },
  message: { user: "text", agent: "text" },
  "nav-bar": { page: "title", modal: "title" },
  "option-list": { selected: "title sub check", default: "title sub" },
  picker: { default: "", project: "label row title sub" },
  "plus-banner": { on: "" },
  "preview-card": { default: "icon text title sub button close closeIcon" },
  queued: { default: "bubble caption captionIcon item menu" },
  "reply-actions": { default: "button icon" },
  "run-action": { action: "icon label chevron", thinking: "icon label chevron" },
  "run-approval": { default: "question why top icon link actions button foot command" },
  "run-head": { live: "time label chevron", done: "time label", wait: "time label" },
  "run-narration": { default: "text" },
  "run-plan": { default: "head title meta row rowNext badge badgeRun name pill" },
  "run-result": { ok: "icon label detail", default: "icon label detail" },
  "run-thinking": { default: "line" },
  "run-tools": { default: "row verb meta chip" },
  "search-field": { default: "input icon" },
  segmented: { default: "track thumb selected item label" },
  "select-row": { default: "label value trigger", open: "option check" },
  "session-list": {
    section: "label chevron",
    project: "name icon newButton",
    more: "",
    swipe: "pin",
  },
  sheet: { large: "grabber header title close", auto: "grabber header title close" },
  "state-view": { empty: "title body", error: "title body" },
  status: {
    "live-ok": "",
    "live-off": "",
    "live-warn": "",
    unread: "",
    needs: "",
    diffstat: "add del",
    spinner: "",
  },
  switch: { on: "handle", off: "handle" },
  "sys-line": { default: "label rule" },
  "text-field": { default: "label input", focused: "label input", area: "" },
  "thread-row": { default: "title time status", needs: "", pressed: "" },
  "title-pill": { default: "button title where whereIcon" },
  toast: { default: "" },
  "user-message": {
    default: "bubble",
    actions: "acts time button icon",
    edited: "tag",
    more: "button",
  },
};

test("the android spec has every variant and part that is asked for", () => {
  const missing = Object.entries(ASKED).flatMap(([group, variants]) =>
    Object.entries(variants).flatMap(([variant, parts]) => {
      const found = spec.android[group as GroupName]?.[variant];
      if (!found) return [`${group} ${variant}`];
      return parts
        .split(" ")
        .filter((part) => part && !found.parts[part])
        .map((part) => `${group} ${variant} ${part}`);
    }),
  );
  expect(missing).toEqual([]);
});

test.each(["android", "ios"] as const)(
  "the %s type scale looks like what it was taken from",
  (skin) => {
    const look = (text: SpecText | undefined) => [
      text?.size,
      text?.weight,
      text?.lineHeight,
      text?.letterSpacing || undefined,
      text?.color,
    ];
    for (const entry of Object.values(typography[skin])) {
      const [group, variant = "", part = ""] = entry.from.split(/[/.]/);
      const found = spec[skin][group as GroupName]?.[variant];
      const box = part === "root" ? found?.root : found?.parts[part];
      expect(look(box?.text), entry.from).toEqual(look(entry));
    }
  },
);

/** Every text beneath a value that refers to the theme. */
function references(value: unknown): string[] {
  if (typeof value === "string") return value.startsWith("@") ? [value] : [];
  return value && typeof value === "object" ? Object.values(value).flatMap(references) : [];
}

test.each(["android", "ios"] as const)("every reference of the %s spec means something", (skin) => {
  const all = new Set(references(spec[skin]));
  for (const family of FAMILIES) {
    for (const mode of ["light", "dark"] as const) {
      const { resolve } = buildTheme(skin, family, mode);
      expect([...all].filter((reference) => !resolve(reference))).toEqual([]);
    }
  }
});
