/**
 * How long the processor works on something, in milliseconds. What else runs on the machine doesn't
 * count, but the engine's own helper threads do, and how much they do varies. So `npm run bench` starts
 * node with `--single-threaded-gc`, which leaves all collecting of garbage to the main thread. A process
 * that sets this for itself while it runs crashes.
 */
export function cpuTime(work: () => void): number {
  const before = process.cpuUsage();
  work();
  const { user, system } = process.cpuUsage(before);
  return (user + system) / 1000;
}
