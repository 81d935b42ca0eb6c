import { byText } from "@/core/byText";
import type { ZhEnMsg } from "@/core/pair";
import { zhTexts } from "./zhTexts";

export type ChangedFile = { path: string; overwritten_by?: readonly unknown[] };

export const PROJECT_ROOT_MSG: ZhEnMsg = { zh: "项目根目录", en: "Project root" };

export const FILE_STATUS_MSG: Readonly<Record<string, ZhEnMsg>> = {
  added: { zh: "新增", en: "Added" },
  modified: { zh: "修改", en: "Modified" },
  deleted: { zh: "删除", en: "Deleted" },
};
export const fileStatusLabel = zhTexts(FILE_STATUS_MSG);

export function isOverwritten(file: ChangedFile): boolean {
  return Boolean(file.overwritten_by?.length);
}

/** The records of a turn's changed files, or what can be said when only their paths are known. */
export function resultRows<T extends ChangedFile>(
  files: readonly T[] | undefined,
  paths: readonly string[] | undefined,
): readonly (T | ChangedFile)[] {
  return files ?? paths?.map((path) => ({ path })) ?? [];
}

/** Files by top folder, folders in the order in which they first appear. */
export function groupByRoot<T extends ChangedFile>(
  files: readonly T[],
  language: keyof ZhEnMsg = "zh",
): { name: string; files: T[] }[] {
  const groups = new Map<string, T[]>();
  for (const file of files) {
    const slash = file.path.indexOf("/");
    const name = slash > 0 ? file.path.slice(0, slash) : PROJECT_ROOT_MSG[language];
    const group = groups.get(name);
    if (group) group.push(file);
    else groups.set(name, [file]);
  }
  return [...groups].map(([name, group]) => ({
    name,
    files: group.sort((a, b) => byText(a.path, b.path)),
  }));
}
