/*
 * Reads one page of a session's log for the user who owns the session, from the start unless
 * `since_seq` is sent.
 */
import { flag, requiredText, wholeNumber } from "../params";
import type { Operations } from "./operation";

const LARGEST_PAGE = 500;

export const messagingOperations: Operations = {
  "messaging.FetchMessages": (service, account, params) => {
    const session = service.sessions.get(account.user_id, requiredText(params, "session_id"));
    // 2000 is cut to 500, whereas 0 is refused.
    const limit = Math.min(wholeNumber(params, "limit", LARGEST_PAGE, 1), LARGEST_PAGE);
    return session.log.page(
      wholeNumber(params, "since_seq", 0),
      limit,
      flag(params, "include_superseded"),
    );
  },
};
