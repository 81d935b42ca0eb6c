import { spawnSync } from "node:child_process";
import { createHash } from "node:crypto";
import { existsSync, readFileSync, writeFileSync } from "node:fs";

const OLDEST_NODE = [20, 19, 4];
const STAMP = "node_modules/.installed";

function checkNode() {
  const have = process.versions.node.split(".").map(Number);
  const at = OLDEST_NODE.findIndex((part, index) => have[index] !== part);
  if (at >= 0 && have[at] < OLDEST_NODE[at]) {
    console.error(
      `Node.js ${OLDEST_NODE.join(".")} or newer is needed; this is ${have.join(".")}.`,
    );
    process.exit(1);
  }
}

/** Installs the packages when they are missing or the lock file has changed since the last time. */
export function ensurePackages() {
  checkNode();
  const lock = createHash("sha256").update(readFileSync("package-lock.json")).digest("hex");
  if (existsSync(STAMP) && readFileSync(STAMP, "utf8") === lock) return;
  console.log("Installing packages …");
  // `ci` would empty a folder that other commands may be using.
  const command = existsSync("node_modules") ? "install" : "ci";
  const result = spawnSync("npm", [command, "--no-audit", "--no-fund", "--loglevel=error"], {
    stdio: "inherit",
    shell: process.platform === "win32",
  });
  if (result.status !== 0) {
    console.error("The packages could not be installed; the lines above say why.");
    process.exit(1);
  }
  writeFileSync(STAMP, lock);
}
