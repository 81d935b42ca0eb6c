/*
 * Serves the desktop operations of the user's cloud computer and ties that computer to the rest of
 * the service. A request first passes `ownComputer`, and where the screen itself is needed also
 * `shownComputer`, before it reads or changes anything. In the other direction, session events ask
 * the computer to repaint, and changes of control go out to the user's devices and into the
 * sessions at work there. `tasksOf` decides which sessions those are, for the status as well as
 * for the notes and the terminal.
 */
import type { Account } from "../accounts/accounts";
import type { LocalService } from "../localService";
import { defineOperations } from "../operation";
import { oneOf, optionalText, wholeNumber } from "../params";
import { ServiceError } from "../serviceError";
import type { ServiceSession } from "../sessions/serviceSession";
import type { Subject } from "../subject";
import { Computer } from "./computer";
import { Computers } from "./computers";
import { computerTroubles } from "./computerTroubles";
import { paintDesktop, TERMINAL_WIDTH } from "./paintDesktop";
import { drawSnapshot } from "./snapshot";
import { terminalLines } from "./terminalLines";

/** The sessions whose agent works on the cloud computer now, or waits there for an answer. */
const tasksOf = ({ sessions }: LocalService, userId: string): ServiceSession[] =>
  sessions.ownedBy(userId).filter(({ state, record }) => {
    return record.tool_exec_site === "cloud" && (state === "running" || state === "waiting");
  });

/** The user's computer; somebody else's is as good as none. */
function ownComputer(
  { computers, plan }: LocalService,
  { user_id, workspace_id }: Account,
  params: { readonly workspace_id: unknown },
): Computer {
  const { environment } = plan.of(user_id);
  // Both cases give the same NOT_FOUND, so a caller can't tell a foreign workspace from one that
  // has no computer.
  if (!environment || params.workspace_id !== workspace_id) throw new ServiceError("NOT_FOUND");
  return computers.of(user_id);
}

/** The same, if its desktop can be seen now. */
function shownComputer(
  service: LocalService,
  account: Account,
  params: { readonly workspace_id: unknown },
): Computer {
  const computer = ownComputer(service, account, params);
  const running = service.plan.of(account.user_id).environment?.state === "running";
  // Two states count here: the environment of the plan must be running, and then `checkReady` asks
  // the computer about its desktop. Either can refuse by itself.
  if (!running) throw new ServiceError("ENV_NOT_READY", { reason: "desktop_not_ready" });
  computer.checkReady();
  return computer;
}

const operations = defineOperations({
  "preview.GetDesktopStatus": (service, account, params) => {
    const tasks = tasksOf(service, account.user_id);
    return {
      ...ownComputer(service, account, params).status,
      running_tasks: tasks.length,
      running_task_list: tasks.map(({ id, state, record }) => ({
        session_id: id,
        title: record.title,
        state,
      })),
    };
  },

  "preview.GetDesktopSnapshot": (service, account, params) => {
    const { picture } = shownComputer(service, account, params);
    const png = drawSnapshot(picture, wholeNumber(params, "w", 720));
    return { content_type: "image/png", image_base64: png.toString("base64") };
  },

  "preview.OpenDesktop": (service, account, params, { origin, deviceId }) => {
    const computer = shownComputer(service, account, params);
    const mode = oneOf(params, "mode", ["view", "control"]);
    // Anything but "direct", a missing route included, means the relay.
    const route = optionalText(params, "route") === "direct" ? "direct" : "relay";
    // Control changes hands here, before the page is loaded. The epoch goes into the link, and
    // without one the page is for viewing only. If no page opened with that epoch shows up within
    // a minute, control ends again.
    const control = mode === "control" ? { epoch: computer.takeControl(deviceId) } : {};
    return service.computers.open(origin, { computer, route, ...control });
  },

  "preview.ReleaseDesktopControl": (service, account, params, { deviceId }) => {
    ownComputer(service, account, params).handBack(deviceId);
  },
});

export const computerSubject: Subject<{ computers: Computers }> = {
  create: (service) => ({ computers: new Computers((userId) => createComputer(service, userId)) }),
  operations,
  start({ sessions, computers }) {
    sessions.listen(({ ownerId }, { stream }) => {
      // Ephemeral events don't repaint. The others may change what the terminal shows, and
      // `changed` gathers those that come close together into one picture.
      if (stream !== "ephemeral") computers.of(ownerId).changed();
    });
  },
  troubles: computerTroubles,
};

/** Its ears tell the user's devices and sessions. */
function createComputer(service: LocalService, userId: string): Computer {
  const { clock, hub, sessions } = service;
  return new Computer(clock, {
    controlChanged: () => hub.tellUser(userId, "desktop.control_changed", {}),
    controlEnded(duration_seconds) {
      const payload = { status: "desktop_control_ended", desktop_control: { duration_seconds } };
      // Sessions that wait for an answer are told too, while the terminal below shows just the
      // running ones.
      for (const session of tasksOf(service, userId)) sessions.append(session, "status", payload);
    },
    paint(desktop) {
      const working = tasksOf(service, userId).filter(({ state }) => state === "running");
      return paintDesktop(desktop, terminalLines(working, TERMINAL_WIDTH), clock.wall());
    },
  });
}
