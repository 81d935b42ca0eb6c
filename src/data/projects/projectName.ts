import { headOf } from "@/timeline/text/cutText";

const LONGEST_NAME = 64;

/** A project's name made from what somebody typed; nothing when that is blank. */
export function emptyProjectName(text: string): string | undefined {
  return headOf(text.trim().replace(/\s+/g, "-"), LONGEST_NAME) || undefined;
}

/** A repository's own name, without its owner. */
export function repoName(fullName: string): string {
  return fullName.split("/").at(-1) || fullName;
}
