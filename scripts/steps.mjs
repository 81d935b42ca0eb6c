import { spawn } from "node:child_process";

/**
 * Runs commands as named steps. A step that passes takes one line; one that fails shows everything
 * it printed. Each counts what it tested, so that the closing line adds up.
 */
export function createSteps() {
  let passed = 0;
  let failed = 0;

  /** `count` reads the numbers of tests from the output; without it the step counts as one. */
  async function step(title, command, { env, count } = {}) {
    const began = Date.now();
    const [program, ...args] = command;
    const child = spawn(program, args, {
      env: { ...process.env, NO_COLOR: "1", FORCE_COLOR: undefined, ...env },
      stdio: ["ignore", "pipe", "pipe"],
    });
    let output = "";
    const keep = (chunk) => {
      output += chunk;
    };
    child.stdout.on("data", keep);
    child.stderr.on("data", keep);
    const code = await new Promise((resolve) => {
      child.on("error", (error) => {
        output += String(error);
        resolve(1);
      });
      child.on("close", resolve);
    });
    const ok = code === 0;
    const numbers = count?.(output) ?? (ok ? { passed: 1, failed: 0 } : { passed: 0, failed: 1 });
    passed += numbers.passed;
    // A runner may fail without a failed test, for example when a file does not load.
    failed += ok ? numbers.failed : Math.max(1, numbers.failed);
    const seconds = ((Date.now() - began) / 1000).toFixed(1);
    const tests = count ? `, ${numbers.passed} passed` : "";
    console.log(`${ok ? "✓" : "✗"} ${title} (${seconds} s${tests})`);
    if (!ok) console.log(output);
    return ok;
  }

  return {
    step,
    fail(title) {
      failed += 1;
      console.log(`✗ ${title}`);
    },
    /** Prints the closing line and ends the process with the result. */
    finish() {
      console.log(`${passed} passed, ${failed} failed`);
      process.exitCode = failed === 0 ? 0 : 1;
    },
  };
}

const numberBefore = (word) => (output) =>
  Number(output.match(new RegExp(`(\\d+) ${word}`))?.[1] ?? 0);

/** Vitest closes with "Tests  3 failed | 120 passed (123)". */
export function countVitest(output) {
  const line = output.match(/^\s*Tests\s.*$/m)?.[0] ?? "";
  return { passed: numberBefore("passed")(line), failed: numberBefore("failed")(line) };
}

/** Playwright closes with lines "2 failed" and "14 passed (20.1s)". */
export function countPlaywright(output) {
  const end = output.slice(-2000);
  return { passed: numberBefore("passed")(end), failed: numberBefore("failed")(end) };
}
