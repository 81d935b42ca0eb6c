import { ownValue } from "@/core/ownValue";

const LOCAL_TOOL_PREFIX = "mcp__wb_local__";

/** By lower-cased name: agents spell the names of the same tools apart. */
const NATIVE_NAMES: Readonly<Record<string, string>> = {
  bash: "Bash",
  shell: "Bash",
  exec: "Bash",
  read: "Read",
  notebookread: "NotebookRead",
  write: "Write",
  edit: "Edit",
  multiedit: "MultiEdit",
  notebookedit: "NotebookEdit",
  apply_patch: "apply_patch",
  glob: "Glob",
  grep: "Grep",
  ls: "LS",
  webfetch: "WebFetch",
  websearch: "WebSearch",
  bash_output: "BashOutput",
  kill_shell: "KillShell",
};

/** Tools that change files, by the name that `nativeToolName` gives. */
export const EDIT_TOOL_NAMES: ReadonlySet<string> = new Set([
  "Edit",
  "MultiEdit",
  "Write",
  "NotebookEdit",
  "apply_patch",
]);

/** The name to tell tools apart by; one that isn't known here comes back as it was reported. */
export function nativeToolName(name: string): string {
  const bare = name.startsWith(LOCAL_TOOL_PREFIX) ? name.slice(LOCAL_TOOL_PREFIX.length) : name;
  return ownValue(NATIVE_NAMES, bare.toLowerCase()) ?? name;
}
