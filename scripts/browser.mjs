import { execFileSync, spawnSync } from "node:child_process";
import { existsSync } from "node:fs";

/** The first has no windows of its own, and so takes half the time that the others do for a page. */
const NAMES = [
  "chromium-headless-shell",
  "chromium",
  "chromium-browser",
  "google-chrome",
  "google-chrome-stable",
];
const MAC_CHROME = "/Applications/Google Chrome.app/Contents/MacOS/Google Chrome";
/** Without the fonts Chinese comes out as boxes, and no picture can be judged. */
const DEBIAN_PACKAGES = ["chromium-headless-shell", "fonts-roboto", "fonts-noto-cjk"];

function onPath(name) {
  try {
    return execFileSync("which", [name], { stdio: ["ignore", "pipe", "ignore"] })
      .toString()
      .trim();
  } catch {
    return undefined;
  }
}

/** The browser for journeys and pictures: named by CHROMIUM_PATH, or found on this machine. */
export function findBrowser() {
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH;
  for (const name of NAMES) {
    const path = onPath(name);
    if (path) return path;
  }
  return existsSync(MAC_CHROME) ? MAC_CHROME : undefined;
}

function hasPackages() {
  const found = spawnSync("dpkg", ["-s", ...DEBIAN_PACKAGES], { stdio: "ignore" });
  return found.status === 0;
}

/** Like `findBrowser`, but on Debian as root it installs what is missing, the fonts included. */
export function ensureBrowser() {
  const debianRoot = existsSync("/etc/debian_version") && process.getuid?.() === 0;
  if (debianRoot && !process.env.CHROMIUM_PATH && !hasPackages()) {
    console.log("Installing a browser and fonts for the journeys …");
    const quiet = { stdio: ["ignore", "ignore", "inherit"] };
    const env = { ...process.env, DEBIAN_FRONTEND: "noninteractive" };
    spawnSync("apt-get", ["update", "-q"], { ...quiet, env });
    spawnSync("apt-get", ["install", "-y", "-q", ...DEBIAN_PACKAGES], { ...quiet, env });
  }
  const path = findBrowser();
  if (!path) {
    console.error(
      "The journeys need Chromium or Chrome: install one, or name its program in CHROMIUM_PATH.",
    );
  }
  return path;
}
