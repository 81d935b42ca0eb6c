/*
 * Creates, lists, changes, forks and exports sessions. Work on an existing session starts with
 * sessions.get under the user's id, which answers NOT_FOUND for a deleted session or one of
 * somebody else. Changes go through sessions.change and sessions.append, so that followers hear of
 * them. Records are returned after the change because each read of record builds a new object.
 */
import type { Session } from "@/core/contract/session";
import { downloadUrl } from "../attachments/storageRoutes";
import { defineOperations } from "../operation";
import { invalid, optionalText, requiredText, wholeNumber } from "../params";
import { ServiceError } from "../serviceError";
import { forkSession } from "./forkSession";
import { newSession, placeIn } from "./newSession";

/** In these a session stays where it is. */
const FIXED_STATES = ["queued", "starting", "running", "waiting", "remote", "archived"];

/** Sessions as a whole: making, finding, renaming and removing them. */
export const sessionOperations = defineOperations({
  "session.CreateSession": (service, account, params) =>
    newSession(service, account, params).record,

  "session.GetSession": ({ sessions }, account, params) =>
    sessions.get(account.user_id, requiredText(params, "session_id")).record,

  "session.ListRecentSessions": ({ sessions }, account, params) => {
    const query = optionalText(params, "q")?.toLowerCase();
    const projectId = optionalText(params, "project_id");
    const perProject = wholeNumber(params, "per_project_limit", Number.POSITIVE_INFINITY, 1);
    const taken = new Map<string | undefined, number>();
    // Filtering and sorting have to come before the count per project, so that the places go to
    // the latest sessions that match.
    const found = sessions
      .ownedBy(account.user_id)
      .filter((session) => projectId === undefined || session.projectId === projectId)
      .map((session) => session.record)
      .filter((record) => !query || (record.title ?? "").toLowerCase().includes(query))
      .sort(byActivity)
      .filter((record) => {
        // With a limit of 2, a project's third session gets count 3 and is left out. Standalone
        // sessions share one project_id and so one count.
        const count = (taken.get(record.project_id) ?? 0) + 1;
        taken.set(record.project_id, count);
        return count <= perProject;
      });
    // The overall limit cuts last, after the limit per project; without one everything found is
    // returned.
    return { sessions: found.slice(0, wholeNumber(params, "limit", found.length)) };
  },

  "session.Rename": ({ sessions }, account, params) => {
    const session = sessions.get(account.user_id, requiredText(params, "session_id"));
    const title = requiredText(params, "title").trim();
    // A title of spaces alone is empty after the trim and is refused here.
    if (title === "") throw invalid(params, "title");
    sessions.change(session, { title });
    return session.record;
  },

  "session.MoveToProject": ({ sessions, projects }, { user_id }, params) => {
    const session = sessions.get(user_id, requiredText(params, "session_id"));
    const project_id = requiredText(params, "project_id");
    // Refuses a project that the user can't use before any session is changed.
    projects.get(user_id, project_id);
    // projectId is undefined only for a standalone session, so a session that already belongs to a
    // project can't move to another.
    if (session.projectId || FIXED_STATES.includes(session.state)) {
      throw new ServiceError("CONFLICT");
    }
    // Sessions that the agent started move along, at any depth, and each gets its own entry in its
    // log.
    for (const each of sessions.withSpawned(session)) {
      sessions.change(each, placeIn(project_id));
      const regroup = { kind: "moved_run", from_group: "none", to_group: project_id };
      sessions.append(each, "status", { status: "session_regrouped", regroup });
    }
    return session.record;
  },

  "session.Pin": ({ sessions }, account, params) =>
    sessions.change(sessions.get(account.user_id, requiredText(params, "session_id")), {
      pinned: true,
    }),

  "session.Unpin": ({ sessions }, account, params) =>
    sessions.change(sessions.get(account.user_id, requiredText(params, "session_id")), {
      pinned: false,
    }),

  "session.Archive": ({ sessions, agent }, account, params) => {
    const session = sessions.get(account.user_id, requiredText(params, "session_id"));
    agent.stop(session);
    // Set after the stop, so that "archived" replaces whatever state the stop may leave.
    sessions.change(session, { state: "archived" });
  },

  "session.Delete": ({ sessions, agent }, account, params) => {
    const session = sessions.get(account.user_id, requiredText(params, "session_id"));
    agent.stop(session);
    // The entry stays in the map, but find and ownedBy pass over this state, so later calls get
    // NOT_FOUND.
    sessions.change(session, { state: "deleted" });
  },

  "session.Fork": (service, account, params) => {
    const session = service.sessions.get(account.user_id, requiredText(params, "session_id"));
    // Without a number the fork takes the whole log.
    const upTo = wholeNumber(params, "up_to_seq", session.log.lastSeq, 1);
    return { session_id: forkSession(service, account, session, upTo).id };
  },

  /** The session as it stands now: its title and what no edit has discarded of its log. */
  "session.ExportSessionShare": ({ sessions, attachments }, { user_id }, params, { origin }) => {
    const { record, log } = sessions.get(user_id, requiredText(params, "session_id"));
    // "Q3 plan: draft!" becomes Q3-plan-draft.cshare. A title without letters or digits has no
    // match and gives session.cshare.
    const words = record.title?.match(/[\p{L}\p{N}]+/gu) ?? ["session"];
    const filename = `${words.join("-")}.cshare`;
    // A limit of lastSeq can't cut the page short, however long the log is; longestPage doesn't
    // apply here.
    const events = log.page(0, log.lastSeq, false).messages;
    const { ref } = attachments.put(user_id, {
      name: filename,
      content_type: "application/octet-stream",
      content: JSON.stringify({ title: record.title, events }),
    });
    const file = attachments.find(user_id, ref);
    if (!file) throw new ServiceError("INTERNAL");
    return { download_url: downloadUrl(origin, file), filename };
  },
});

/**
 * A session with neither time gets an empty text and sorts last.
 */
const activity = (session: Session) => session.last_activity_at ?? session.created_at ?? "";

/** The latest first. */
const byActivity = (a: Session, b: Session) => activity(b).localeCompare(activity(a));
