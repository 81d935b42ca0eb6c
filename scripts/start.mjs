/** `npm start`: the local service and the app, with one address to open. Ctrl+C ends both. */
import { spawn } from "node:child_process";
import { createServer } from "node:net";
import { fileURLToPath } from "node:url";
import { ensurePackages } from "./install.mjs";

const SERVICE_PORT = 18787;
const APP_PORT = 8081;
/** What every opened page greets with, and where in the tools an error was thrown. */
const NOISE =
  /React DevTools|Running application|"hydrate"|Development-level|Performance optim|^\s+at .*node_modules/;
const HELP = `npm start [-- --scenario NAME --recogniser NAME]

  --scenario NAME     what the account holds: busy (as it comes), empty, long, …
  --recogniser NAME   what hears a dictation: scripted (as it comes; always the same sentence),
                      browser (the browser's own), or none (voice memos in its place)
`;
const RECOGNISERS = ["scripted", "browser", "none"];

process.chdir(fileURLToPath(new URL("..", import.meta.url)));
if (process.argv.includes("--help")) {
  console.log(HELP);
  process.exit(0);
}
// The recogniser is the app's affair; all other options are the service's.
const serviceOptions = process.argv
  .slice(2)
  .flatMap((option) => (option.startsWith("--recogniser=") ? option.split("=") : option));
const named = serviceOptions.indexOf("--recogniser");
const recogniser = named < 0 ? "scripted" : serviceOptions.splice(named, 2)[1];
if (!RECOGNISERS.includes(recogniser)) {
  console.error(`--recogniser takes one of ${RECOGNISERS.join(", ")}\n\n${HELP}`);
  process.exit(2);
}
ensurePackages();

function isFree(port, host) {
  return new Promise((resolve) => {
    const probe = createServer();
    probe.once("error", (error) => resolve(error.code !== "EADDRINUSE" && error.code !== "EACCES"));
    probe.listen({ port, host, exclusive: true }, () => probe.close(() => resolve(true)));
  });
}

/** A port may be taken on one of the two families only, and the browser may pick either. */
async function freePort(from) {
  for (let port = from; port < from + 50; port += 1) {
    const free = (await isFree(port, "127.0.0.1")) && (await isFree(port, "::"));
    if (free) return port;
  }
  console.error(
    `No free port between ${from} and ${from + 49}: end what runs there and try again.`,
  );
  process.exit(1);
}

const children = [];
let ending = false;
let progress;

/** Takes the place of the progress, which stands on the last line. */
function say(text) {
  if (!ending) console.log(process.stdout.isTTY ? `\r\x1b[K${text}` : text);
}

function end(code) {
  if (ending) return;
  ending = true;
  clearInterval(progress);
  for (const child of children) {
    try {
      // The whole group, since both start processes of their own.
      process.kill(-child.pid, "SIGTERM");
    } catch {
      // It has ended already.
    }
  }
  process.exitCode = code;
  setTimeout(() => process.exit(code), 1500).unref();
}

function run(name, command, env, onLine) {
  const [program, ...args] = command;
  const child = spawn(program, args, {
    env: { ...process.env, ...env },
    stdio: ["ignore", "pipe", "pipe"],
    detached: true,
  });
  children.push(child);
  for (const stream of [child.stdout, child.stderr]) {
    let rest = "";
    stream.on("data", (chunk) => {
      const lines = (rest + chunk).split("\n");
      rest = lines.pop() ?? "";
      for (const line of lines) onLine(line);
    });
  }
  child.on("exit", (code) => {
    if (ending) return;
    console.error(`\n${name} has ended (${code ?? "stopped"}); the lines above say why.`);
    end(1);
  });
}

for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"]) process.on(signal, () => end(0));

const servicePort = await freePort(SERVICE_PORT);
const appPort = await freePort(APP_PORT);
const service = `http://127.0.0.1:${servicePort}`;
const address = `http://localhost:${appPort}`;

run(
  "The local service",
  ["npx", "tsx", "local-service/main.ts", "--port", String(servicePort), ...serviceOptions],
  {},
  (line) => say(`service  ${line}`),
);

/** Its own greeting names addresses and keys that don't apply here. */
let greeting = true;
let percent = "";
run(
  "The app's server",
  // Without "--localhost" the whole network could read the developer's settings.
  ["npx", "expo", "start", "--web", "--localhost", "--port", String(appPort)],
  {
    BROWSER: "none",
    EXPO_OFFLINE: "1",
    EXPO_NO_TELEMETRY: "1",
    // Else it fetches a debugger for phones, which goes on after the end.
    EXPO_UNSTABLE_HEADLESS: "1",
    EXPO_PUBLIC_LOCAL_SERVICE: service,
    EXPO_PUBLIC_RECOGNISER: recogniser,
  },
  (line) => {
    percent = line.match(/(\d+(?:\.\d+)?)%/)?.[1] ?? percent;
    if (/bundling failed/i.test(line)) greeting = false;
    if (NOISE.test(line)) return;
    if (!greeting || /error|unable|failed/i.test(line)) say(`app      ${line}`);
  },
);

async function fetchText(url) {
  const reply = await fetch(url);
  if (!reply.ok) throw new Error(`${url} answered ${reply.status}`);
  return reply.text();
}

/** Asks for the page and its script, so that the first visitor finds the app built. */
async function build() {
  while (!ending) {
    const page = await fetchText(address).catch(() => undefined);
    const script = page?.match(/<script src="([^"]+)"/)?.[1];
    if (script) return fetchText(new URL(script.replaceAll("&amp;", "&"), address));
    await new Promise((resolve) => setTimeout(resolve, 300));
  }
}

const began = Date.now();
progress = setInterval(() => {
  const seconds = Math.round((Date.now() - began) / 1000);
  const text = `Building the app … ${seconds} s${percent && `, ${percent}%`}`;
  if (process.stdout.isTTY) process.stdout.write(`\r${text}`);
  else if (seconds % 5 === 0) console.log(text);
}, 1000);
await build().catch(() => say("The app could not be built; the lines above say why."));
clearInterval(progress);
greeting = false;
say(`\nCorvane runs at ${address}`);
say(`What it would push to a phone lies at ${service}/local/push`);
say("Once you are signed in, /design-system there shows the component kit.\nCtrl+C ends it.");
