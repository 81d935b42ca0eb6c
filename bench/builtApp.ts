import { spawn } from "node:child_process";
import { tmpdir } from "node:os";
import { join } from "node:path";

let built: Promise<void> | undefined;

/** Builds the app for the browser, unless APP_DIST names a folder that holds a build. */
export function builtApp(): Promise<void> {
  if (process.env.APP_DIST) return Promise.resolve();
  built ??= exportWeb(".", "corvane-bench").then((folder) => {
    process.env.APP_DIST = folder;
  });
  return built;
}

/** Exports a project of this repository into a folder of its own, and resolves to that. */
export function exportWeb(project: string, name: string): Promise<string> {
  const folder = join(tmpdir(), name);
  const env = { ...process.env, CI: "1", EXPO_PUBLIC_LOCAL_SERVICE: "http://127.0.0.1:18787" };
  const command = ["expo", "export", "-p", "web", "--output-dir", folder];
  return new Promise((resolve, reject) => {
    spawn("npx", command, { cwd: project, env, stdio: ["ignore", "ignore", "inherit"] }).on(
      "close",
      (code) =>
        code === 0 ? resolve(folder) : reject(new Error(`${project} could not be built.`)),
    );
  });
}
