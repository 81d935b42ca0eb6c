import type { ZhEnMsg } from "@/core/pair";

/** What the service tells when a session moves between projects. */
export type RegroupRecord = {
  kind?: string;
  from_group?: string;
  to_group?: string;
  run_project_id?: string;
  /** Set when this move takes an earlier one back. */
  undo_of_seq?: number;
};

export type RegroupNote = {
  kind: string;
  /** The project that the session left, and the one it went to. */
  from?: string;
  to?: string;
  /** The project in whose folder and branch the work goes on. */
  run?: string;
};

const ANOTHER_PROJECT: ZhEnMsg = { zh: "另一个项目", en: "another project" };
const ORIGINAL_PROJECT: ZhEnMsg = { zh: "原项目", en: "the original project" };

/** None for a move that undoes another: both then leave the timeline. */
export function regroupNote(record: RegroupRecord | undefined): RegroupNote | undefined {
  if (!record || record.undo_of_seq) return undefined;
  const from = project(record.from_group);
  const to = project(record.to_group);
  const run = project(record.run_project_id);
  return {
    kind: record.kind ?? "",
    ...(from && { from }),
    ...(to && { to }),
    ...(run && { run }),
  };
}

export function regroupNoteMsg(
  note: RegroupNote,
  nameOf?: (projectId: string) => string | undefined,
): ZhEnMsg {
  const label = (id: string | undefined, fallback: ZhEnMsg): ZhEnMsg => {
    const name = id && nameOf?.(id);
    return name ? { zh: name, en: name } : fallback;
  };
  const target = label(note.to, ANOTHER_PROJECT);
  const source = label(note.from, ORIGINAL_PROJECT);
  const run = note.run ? label(note.run, ORIGINAL_PROJECT) : undefined;

  switch (note.kind) {
    case "moved_run":
      return {
        zh: `已移到项目「${target.zh}」。之后的消息在这个项目里运行；之前临时工作目录里的文件不会自动带入。`,
        en: `Moved to ${target.en}. New messages run in this project; files in the old scratch folder aren’t brought over.`,
      };
    case "returned":
      return { zh: `已移回项目「${target.zh}」。`, en: `Moved back to ${target.en}.` };
    case "to_recent":
      return {
        zh: `已移出项目「${source.zh}」，放在「最近」。${run ? `仍在「${run.zh}」的工作目录和分支里继续。` : ""}`,
        en: `Moved out of ${source.en} into Recents.${run ? ` Work continues in ${run.en}’s folder and branch.` : ""}`,
      };
    default:
      return {
        zh: `已归入项目「${target.zh}」。只改了侧栏归类${run ? `，仍在「${run.zh}」的工作目录和分支里继续` : ""}。`,
        en: `Filed under ${target.en}. Only the sidebar grouping changed${run ? `; work continues in ${run.en}’s folder and branch` : ""}.`,
      };
  }
}

function project(id: string | undefined): string | undefined {
  return id && id !== "none" ? id : undefined;
}
