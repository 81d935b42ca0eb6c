import type { KeyedMsg } from "@/common/format/keyedMsg";
import { textKey } from "@/i18n/textKey";
import type { PickedFile } from "@/services/pickedFile";
import { headOf } from "@/timeline/text/cutText";
import { type ArchiveEntry, fitName, splitName } from "./tar";

/* Which of the picked files leave the phone, and under which names. */

/** What one upload may hold. The limits themselves are allowed. */
export const UPLOAD_LIMITS = {
  totalBytes: 2 * 1024 ** 3,
  files: 50_000,
  fileBytes: 100 * 1024 ** 2,
};

/** Why a file stays on the phone. */
export type ExcludeRule =
  "node_modules" | "git_dir" | "sensitive" | "env_file" | "private_key" | "certificate";

const CREDENTIAL_FOLDERS = [".ssh", ".aws", ".gnupg", ".config", ".docker", ".kube"];

const FOLDER_RULES: ReadonlyMap<string, ExcludeRule> = new Map<string, ExcludeRule>([
  ["node_modules", "node_modules"],
  [".git", "git_dir"],
  ...CREDENTIAL_FOLDERS.map((name) => [name, "sensitive"] as const),
]);

const CREDENTIAL_FILES: ReadonlySet<string> = new Set([
  ".env",
  ".envrc",
  ".npmrc",
  ".netrc",
  ".pypirc",
  ".git-credentials",
  "auth.json",
  "credentials.json",
  "id_rsa",
  "id_dsa",
  "id_ecdsa",
  "id_ed25519",
  ".credentials.json",
]);

const EXTENSION_RULES: ReadonlyMap<string, ExcludeRule> = new Map<string, ExcludeRule>([
  ...[".pem", ".key"].map((extension) => [extension, "private_key"] as const),
  ...[".p12", ".pfx", ".jks", ".keystore", ".crt", ".cer", ".der"].map(
    (extension) => [extension, "certificate"] as const,
  ),
]);

export function excludeByPath(path: string): ExcludeRule | undefined {
  const segments = path
    .toLowerCase()
    .split(/[\\/]/)
    .filter((segment) => segment !== "");
  const name = segments.pop();
  if (name === undefined) return undefined;
  for (const folder of segments) {
    const rule = FOLDER_RULES.get(folder);
    if (rule) return rule;
  }
  if (CREDENTIAL_FILES.has(name)) return "sensitive";
  if (name.startsWith(".env") || name.endsWith(".env")) return "env_file";
  return FOLDER_RULES.get(name) ?? EXTENSION_RULES.get(splitName(name)[1]);
}

const withoutSlashes = (name: string) => name.replace(/[\\/]+/g, "-");

/** A name that can stand in the archive: it leads into no folder, and none is empty. */
export function safeName(name: string): string {
  const safe = withoutSlashes(name).replaceAll("\0", "").trim();
  return safe === "" || safe === "." || safe === ".." ? "file" : safe;
}

export type PickedFiles = {
  /** In the picker's order. */
  included: ArchiveEntry[];
  excluded: { path: string; rule: ExcludeRule }[];
  unknownSize: string[];
  /** Of the included files. */
  bytes: number;
};

export function pickDocs(files: readonly PickedFile[], now = Date.now()): PickedFiles {
  const picked: PickedFiles = { included: [], excluded: [], unknownSize: [], bytes: 0 };
  const names = new UniqueNames();
  for (const { uri, name, size, lastModified } of files) {
    const path = safeName(name);
    const rule = excludeByPath(path);
    if (rule) picked.excluded.push({ path, rule });
    else if (size === undefined || !Number.isFinite(size) || size < 0) {
      picked.unknownSize.push(path);
    } else {
      const mtimeSec = Math.floor((lastModified || now) / 1000);
      picked.included.push({ path: names.take(path), size, uri, mtimeSec });
      picked.bytes += size;
    }
  }
  return picked;
}

/** Names that stay apart in the archive, where long ones are shortened, and where case doesn't count. */
class UniqueNames {
  private readonly taken = new Set<string>();
  /** The last number given to a name, so that a thousand files of one name are counted once. */
  private readonly numbers = new Map<string, number>();

  take(path: string): string {
    const first = fitName(path).toLowerCase();
    let free = path;
    let number = this.numbers.get(first) ?? 1;
    while (this.taken.has(fitName(free).toLowerCase())) {
      number += 1;
      const [stem, extension] = splitName(path);
      free = fitName(stem + extension.toLowerCase(), undefined, ` (${number})`);
    }
    this.numbers.set(first, number);
    this.taken.add(fitName(free).toLowerCase());
    return free;
  }
}

/** What keeps the selection from being uploaded. */
export function pickProblem(picked: PickedFiles): KeyedMsg | undefined {
  const { included, excluded, unknownSize, bytes } = picked;
  const [unknown] = unknownSize;
  if (unknown !== undefined) {
    return {
      key: textKey("Couldn’t read the size of {name}. Pick it again."),
      vars: { name: unknown },
    };
  }
  if (included.length === 0) {
    return {
      key:
        excluded.length > 0
          ? textKey(
              "All picked files are skipped for safety (.env, keys, certificates, credential folders).",
            )
          : textKey("No files picked."),
    };
  }
  if (bytes > UPLOAD_LIMITS.totalBytes) {
    return { key: textKey("The files are over 2 GB. Pick fewer files.") };
  }
  if (included.length > UPLOAD_LIMITS.files) {
    return { key: textKey("Too many files. Pick fewer files.") };
  }
  const large = included.find(({ size }) => size > UPLOAD_LIMITS.fileBytes);
  return (
    large && {
      key: textKey("{name} is over 100 MB. Remove it and try again."),
      vars: { name: large.path },
    }
  );
}

const LONGEST_SUGGESTION = 80;

/** The name of the project that the files make: that of a single file, else the time in this zone. */
export function suggestName(included: readonly ArchiveEntry[], now = new Date()): string {
  const [only, ...others] = included;
  if (only && others.length === 0) return headOf(splitName(only.path)[0], LONGEST_SUGGESTION);
  const two = (number: number) => String(number).padStart(2, "0");
  const day = `${two(now.getMonth() + 1)}-${two(now.getDate())}`;
  return `Upload ${day} ${two(now.getHours())}:${two(now.getMinutes())}`;
}

/** The folder inside the project that takes the files. */
export function destDir(name: string): string {
  const folder = withoutSlashes(name).replace(/^\.+/, "").trim();
  return /^\.{0,2}$/.test(folder) ? "upload" : folder;
}
