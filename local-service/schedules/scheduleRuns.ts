import type { Schedule } from "@/core/contract/schedule";
import type { TurnScript } from "../agent/turnScript";
import { DAY, isoTime } from "../clock";
import type { LocalService } from "../localService";
import { placeIn, sessionDefaults } from "../sessions/newSession";
import type { ServiceSession } from "../sessions/serviceSession";

const FAILING: TurnScript = [
  { do: "think", text: "The page doesn’t answer.", ms: 900 },
  { do: "end", status: "run_failed" },
];

/** Has the agent do what is due, and counts how that went. */
export class ScheduleRuns {
  /** The sessions at work on a task, by its id: a task doesn't run beside itself. */
  private readonly running = new Map<string, ServiceSession>();
  private timer: unknown;
  private byClock = false;

  constructor(private readonly service: LocalService) {}

  /** From now on tasks run when their time has come. */
  followClock(): void {
    this.byClock = true;
    this.plan();
  }

  /** Waits for the next run of all, also after a change. */
  plan(): void {
    if (!this.byClock) return;
    const { clock } = this.service;
    clock.scheduler.clearTimeout(this.timer);
    const waiting = this.tasks().filter(({ task }) => task.enabled && task.next_run_at);
    const [next] = waiting.map(({ task }) => task.next_run_at).sort();
    if (!next) return;
    const due = waiting.filter(({ task }) => task.next_run_at === next);
    const at = Date.parse(next);
    // Timers can't wait for months, so a far run is looked for again each day.
    const timer = clock.scheduler.setTimeout(
      () => {
        if (clock.wall() >= at) for (const { userId, task } of due) this.run(userId, task);
        this.plan();
      },
      Math.min(at - clock.wall(), DAY),
    );
    if (timer instanceof Object && "unref" in timer) (timer as NodeJS.Timeout).unref();
    this.timer = timer;
  }

  run(userId: string, task: Schedule, options: { fails?: boolean } = {}): void {
    const { agent, sessions } = this.service;
    if (this.running.has(task.task_id)) return;
    const session =
      task.scope === "session"
        ? sessions.find(userId, task.source_session_id ?? "")
        : this.newSession(userId, task);
    if (!session) return;
    this.running.set(task.task_id, session);
    const message = { text: task.spec?.prompt || task.name || "" };
    if (options.fails) agent.perform(session, message, FAILING);
    else agent.send(session, message);
  }

  /** Whether the session is at work on a task now. */
  has(session: ServiceSession): boolean {
    return [...this.running.values()].includes(session);
  }

  /** Learns from a session's state that its run is over. */
  follow(): void {
    this.service.sessions.listen((session, { stream }) => {
      if (stream !== "session_state" || session.state !== "idle") return;
      for (const [taskId, at] of this.running) {
        if (at !== session) continue;
        this.running.delete(taskId);
        this.ended(session, taskId);
      }
    });
  }

  private ended(session: ServiceSession, taskId: string): void {
    const { schedules, notifications } = this.service;
    const well = session.record.last_turn_outcome === "completed";
    const task = schedules.of(session.ownerId).ran(taskId, well);
    if (!task) return;
    const raise = (
      kind: "schedule_completed" | "schedule_failed" | "schedule_paused",
      ref: string,
    ) => notifications.raise(session.ownerId, { kind, ref, name: task.name ?? "" });
    const notifyOn = task.spec?.notify_on ?? [];
    if (notifyOn.includes(well ? "completed" : "failed")) {
      raise(well ? "schedule_completed" : "schedule_failed", `session:${session.id}`);
    }
    if (!well && !task.enabled) raise("schedule_paused", `schedule:${taskId}`);
  }

  private newSession(userId: string, { name, project_id }: Schedule): ServiceSession | undefined {
    const { accounts, clock, random, sessions } = this.service;
    const account = accounts.find(userId);
    if (!account) return undefined;
    return sessions.add(userId, {
      ...sessionDefaults(account, random.id("ses"), isoTime(clock.wall())),
      title: name,
      origin: "schedule",
      ...placeIn(project_id),
    });
  }

  private tasks() {
    const { accounts, schedules } = this.service;
    return accounts.all.flatMap(({ user_id: userId }) =>
      schedules.of(userId).all.map((task) => ({ userId, task })),
    );
  }
}
