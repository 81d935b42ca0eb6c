/**
 * Names the components and hooks that the React Compiler skips. Run by `npm run check`.
 *
 * The build says nothing about them: they just render anew with every parent, and so does all that
 * they hand a callback to. One that must stay uncompiled says "use no memo", with the reason.
 */
import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { fileURLToPath } from "node:url";
import { parseSync, transformFromAstSync, traverse } from "@babel/core";
import reactCompiler from "babel-plugin-react-compiler";

const GAVE_UP = new Set(["CompileError", "PipelineError"]);

/** Where in a source file the compiler gives up, and why. */
export function skippedIn(file, code) {
  const options = { filename: file, babelrc: false, configFile: false, code: false };
  const plugins = file.endsWith(".tsx") ? ["typescript", "jsx"] : ["typescript"];
  const ast = parseSync(code, { ...options, parserOpts: { plugins } });
  const optedOut = optedOutFunctions(ast);
  const skipped = [];
  const logEvent = (_file, { kind, fnLoc, detail, data }) => {
    if (!GAVE_UP.has(kind) || optedOut.has(fnLoc?.start.index)) return;
    const line = (detail?.primaryLocation?.() ?? fnLoc)?.start?.line ?? 1;
    skipped.push({ line, reason: detail?.reason ?? data });
  };
  // As Expo's Babel preset runs it for a release.
  const settings = { target: "19", panicThreshold: "none", logger: { logEvent } };
  transformFromAstSync(ast, code, { ...options, plugins: [[reactCompiler, settings]] });
  return skipped;
}

/** The offsets at which the functions begin that say "use no memo". */
function optedOutFunctions(ast) {
  const starts = new Set();
  traverse(ast, {
    Directive(path) {
      if (path.node.value.value === "use no memo") starts.add(path.getFunctionParent()?.node.start);
    },
  });
  starts.delete(undefined);
  return starts;
}

function checkSources(root) {
  const faults = new Set();
  for (const name of readdirSync(root, { recursive: true }).sort()) {
    if (!/\.tsx?$/.test(name) || /\.test\.tsx?$/.test(name)) continue;
    const file = join(root, name);
    const code = readFileSync(file, "utf8");
    // Without JSX or a hook there is nothing to compile.
    if (!name.endsWith(".tsx") && !/\buse[A-Z(]/.test(code)) continue;
    for (const { line, reason } of skippedIn(file, code)) faults.add(`${file}:${line}  ${reason}`);
  }
  if (faults.size > 0) {
    console.error(`The React Compiler skips the code around:\n  ${[...faults].join("\n  ")}`);
    console.error('Mend it, or begin the function with "use no memo" and say why.');
  }
  return faults.size === 0;
}

if (process.argv[1] === fileURLToPath(import.meta.url) && !checkSources("src")) {
  process.exitCode = 1;
}
