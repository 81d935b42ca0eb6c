/** The folder that holds this one, "" for the project's root; null for the root itself. */
export function parentDir(folder: string): string | null {
  const path = folder.replace(/^\/+|\/+$/g, "");
  return path ? path.slice(0, Math.max(0, path.lastIndexOf("/"))) : null;
}

const TEXT_FILE =
  /\.(?:md|txt|json|ya?ml|toml|ini|env\.example|[cm]?[jt]sx?|py|go|rs|rb|java|kt|swift|c|h|cpp|cs|php|sh|css|scss|html|vue|svelte|sql|lock|gitignore)$/i;

const EXTENSION = /\.[^/]*$/;

/** Whether a file can be read as text, as far as its name tells. One without an extension can. */
export const isTextFile = (path: string): boolean => TEXT_FILE.test(path) || !EXTENSION.test(path);
