import { defineOperations } from "../operation";
import { optionalText, requiredText, wholeNumber } from "../params";
import { PerUser } from "../perUser";
import type { Subject } from "../subject";
import { seedBusyConnectors } from "./busyConnectors";
import { Connectors } from "./connectors";

const operations = defineOperations({
  "connector.ListGrants": ({ connectors }, { user_id }) => ({
    grants: connectors.of(user_id).grants,
  }),

  /** The cursor is the number of repositories that earlier pages held. */
  "connector.ListGithubRepos": ({ connectors }, { user_id }, params) => {
    const query = optionalText(params, "q")?.toLowerCase() ?? "";
    const found = connectors
      .of(user_id)
      .reposThrough(requiredText(params, "connector_ref"))
      .filter((fullName) => fullName.toLowerCase().includes(query));
    const from = wholeNumber(params, "cursor", 0);
    const to = from + wholeNumber(params, "limit", 30, 1);
    return {
      repos: found
        .slice(from, to)
        .map((full_name) => ({ name: full_name.slice(full_name.indexOf("/") + 1), full_name })),
      ...(to < found.length && { next_cursor: String(to) }),
    };
  },
});

export const connectorsSubject: Subject<{ connectors: PerUser<Connectors> }> = {
  create: () => ({ connectors: new PerUser(() => new Connectors()) }),

  operations,

  seed: { busy: seedBusyConnectors },

  troubles: {
    grants({ accounts, connectors }, grants: Connectors["grants"]) {
      for (const { user_id } of accounts.all) connectors.of(user_id).grants = grants;
    },
  },
};
