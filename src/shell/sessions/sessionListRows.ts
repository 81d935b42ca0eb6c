/*
 * Flattens grouped sessions into the rows that a list draws one by one. The grouping comes from
 * sessionGroups; here heads, notes and “more” rows are added and whatever is folded is left out.
 * Folds are looked up by row key, so renaming a key prefix makes existing folds lose their effect.
 * The functions keep no state and build new rows on each call.
 */
import type { Project } from "@/core/contract/project";
import type { SessionItem } from "@/data/feed/sessionItems";
import { textKey } from "@/i18n/textKey";
import { FOLDER_PREVIEW, groupByProject, groupByTime } from "./sessionGroups";

/** By key: a section or folder that is folded, or a folder whose further sessions are shown. */
export type Folds = Readonly<Record<string, boolean>>;

type Fold = {
  key: string;
  open: boolean;
  /** What it holds, for the mark that it shows while folded. */
  items: readonly SessionItem[];
};

/** One line of the sessions list. */
export type SessionListRow =
  | ({ kind: "section" /** English, for `t`. */; label: string } & Fold)
  | ({ kind: "folder"; project: Project } & Fold)
  | ({ kind: "more" } & Fold)
  | { kind: "session"; key: string; item: SessionItem; inFolder: boolean }
  | { kind: "empty"; key: string; text: string; inFolder: boolean };

/** Every line is keyed alike in both layouts, so what is folded in one is folded in the other. */
export function rowsByTime(
  items: readonly SessionItem[],
  folds: Folds,
  now: number,
): SessionListRow[] {
  return groupByTime(items, now).flatMap((section) => sectionRows(section, folds));
}

/**
 * Pinned disappears when it is empty, but the heads of Projects and Recent stay. A pinned session
 * appears under Pinned and not in its folder as well, so its id serves as a row key once.
 */
export function rowsByProject(
  items: readonly SessionItem[],
  projects: readonly Project[],
  folds: Folds,
): SessionListRow[] {
  const { pinned, folders, loose } = groupByProject(items, projects);
  const recent = { key: "sec:recent", label: textKey("Recent"), items: loose };
  // The head holds the sessions of every folder, so its mark can speak for them while the whole
  // section is folded.
  const inFolders = {
    key: "sec:projects",
    label: textKey("Projects"),
    items: folders.flatMap((folder) => folder.items),
  };
  return [
    ...(pinned.length > 0
      ? sectionRows({ key: "sec:pinned", label: textKey("Pinned"), items: pinned }, folds)
      : []),
    sectionHead(inFolders, folds),
    ...(folds[inFolders.key]
      ? []
      : folders.flatMap((folder) => folderRows(folder.project, folder.items, folds))),
    ...sectionRows(recent, folds),
    ...(loose.length === 0 && !folds[recent.key]
      ? [emptyRow("sec:recent", textKey("Sessions outside a project show up here"), false)]
      : []),
  ];
}

type Section = { key: string; label: string; items: readonly SessionItem[] };

/**
 * A key that was never toggled is missing from `folds`, so sections start open.
 */
const sectionHead = (section: Section, folds: Folds): SessionListRow => ({
  kind: "section",
  ...section,
  open: !folds[section.key],
});

function sectionRows(section: Section, folds: Folds): SessionListRow[] {
  const head = sectionHead(section, folds);
  // The arrow matters: given straight to `map`, `sessionRow` would take the index as `inFolder`.
  return folds[section.key] ? [head] : [head, ...section.items.map((item) => sessionRow(item))];
}

/**
 * An open folder with seven sessions gives its head, five sessions and a “more” row that holds the
 * last two. With five or fewer there is no such row.
 */
function folderRows(
  project: Project,
  items: readonly SessionItem[],
  folds: Folds,
): SessionListRow[] {
  const key = `p:${project.project_id}`;
  const open = !folds[key];
  const folder: SessionListRow = { kind: "folder", key, project, open, items };
  if (!open) return [folder];
  if (items.length === 0) return [folder, emptyRow(key, textKey("No sessions yet"), true)];
  const hidden = items.slice(FOLDER_PREVIEW);
  const moreKey = `more:${project.project_id}`;
  // Here the record means the opposite: true shows more rather than less, so long folders start
  // shortened.
  const all = folds[moreKey] === true;
  return [
    folder,
    ...(all ? items : items.slice(0, FOLDER_PREVIEW)).map((item) => sessionRow(item, true)),
    ...(hidden.length > 0
      ? [{ kind: "more", key: moreKey, open: all, items: hidden } as const]
      : []),
  ];
}

const sessionRow = (item: SessionItem, inFolder = false): SessionListRow => ({
  kind: "session",
  key: item.session.session_id,
  item,
  inFolder,
});

/**
 * The prefix keeps the note's key apart from that of the head it belongs to.
 */
const emptyRow = (of: string, text: string, inFolder: boolean): SessionListRow => ({
  kind: "empty",
  key: `empty:${of}`,
  text,
  inFolder,
});
