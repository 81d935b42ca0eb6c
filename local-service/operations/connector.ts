/*
 * Shows what the user's connectors grant, read from their holdings. Repositories are filtered by
 * the search text first and paged afterwards.
 */
import { grantedRepos } from "../accounts/grantedRepos";
import { optionalText, requiredText, wholeNumber } from "../params";
import type { Operations } from "./operation";

export const connectorOperations: Operations = {
  "connector.ListGrants": ({ holdings }, account) => ({
    grants: holdings.of(account.user_id).grants,
  }),

  /** The cursor is the number of repositories that earlier pages held. */
  "connector.ListGithubRepos": ({ holdings }, account, params) => {
    const query = optionalText(params, "q")?.toLowerCase() ?? "";
    const found = grantedRepos(
      holdings.of(account.user_id),
      requiredText(params, "connector_ref"),
    ).filter((fullName) => fullName.toLowerCase().includes(query));
    const from = wholeNumber(params, "cursor", 0);
    // With 70 matches and a limit of 30, the pages start at 0, 30 and 60; the last has no
    // next_cursor, as 90 is past the end. Positions count within the filtered list, so the query
    // must stay the same between pages.
    const to = from + wholeNumber(params, "limit", 30, 1);
    return {
      repos: found
        .slice(from, to)
        .map((full_name) => ({ name: full_name.split("/")[1], full_name })),
      ...(to < found.length && { next_cursor: String(to) }),
    };
  },
};
