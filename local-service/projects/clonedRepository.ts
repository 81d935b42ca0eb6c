/*
 * Writes four small files into a project, named after its record, and gives it three commits.
 */
import { DAY, HOUR } from "../clock";
import type { ServiceProject } from "./projects";

/** Puts in what a repository held when it was cloned. */
export function fillClone(project: ServiceProject, author: string, now: number): void {
  const { name } = project.record;
  const contents = {
    ".gitignore": "node_modules\ndist\n",
    "README.md": `# ${name}\n\nA small thing that does one thing well. \`npm start\` shows which.\n`,
    "package.json": `${JSON.stringify({ name, type: "module", scripts: { start: "node src/main.js" } }, null, 2)}\n`,
    "src/main.js": `console.log("${name} is up");\n`,
  };
  for (const [path, content] of Object.entries(contents)) project.files.write(path, content);
  // The commits go from oldest to latest and count back from `now`, so the project seems a month
  // old and was last touched five hours ago.
  project.commit("First draft", author, now - 30 * DAY);
  project.commit("Say in the README what it is for", author, now - 9 * DAY);
  project.commit("Start with one command", author, now - 5 * HOUR);
}
