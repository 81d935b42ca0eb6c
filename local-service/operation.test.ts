import { expect, test } from "vitest";
import { defineOperations } from "./operation";
import { requiredText, wholeNumber } from "./params";
import { joinTables } from "./subject";

/* The type check runs this part: it fails where a line that is marked as an error is none. */

defineOperations({
  "project.ListProjects": (_service, _account, params) => ({
    projects: [{ project_id: "p", name: "n", sources: [{ kind: "github", ref: "main" }] }].slice(
      wholeNumber(params, "limit", 0),
    ),
  }),
  "session.Pin": (_service, _account, params) => {
    requiredText(params, "session_id");
  },
});

defineOperations({
  "session.Pin": () => {},
  // @ts-expect-error a misspelt id
  "session.Unpinn": () => {},
});

defineOperations({
  "session.Pin": (_service, _account, params) => {
    // @ts-expect-error a misspelt parameter
    requiredText(params, "sesion_id");
    // @ts-expect-error a parameter of another operation
    params.title;
    // @ts-expect-error a value that nobody has checked
    params.session_id.trim();
  },
  "connector.ListGrants": (_service, _account, params) => {
    // @ts-expect-error a parameter where there are none
    wholeNumber(params, "limit", 0);
    return {};
  },
});

// @ts-expect-error a misspelt required field
defineOperations({ "account.GetMe": () => ({ usr_id: "u" }) });

// @ts-expect-error a misspelt optional field
defineOperations({ "account.GetMe": () => ({ user_id: "u", emial: "e" }) });

// @ts-expect-error a field of the wrong type
defineOperations({ "account.GetMe": () => ({ user_id: "u", email: 7 }) });

// @ts-expect-error no reply where one is due
defineOperations({ "notify.ListNotifications": () => {} });

// @ts-expect-error a reply where none is due
defineOperations({ "session.Pin": () => ({ pinned: true }) });

defineOperations({
  // @ts-expect-error a misspelt optional field in a list in a list
  "project.ListProjects": () => ({
    projects: [{ project_id: "p", name: "n", sources: [{ kind: "github", reff: "main" }] }],
  }),
});

defineOperations({
  // @ts-expect-error a misspelt field that is only sometimes there
  "connector.ListGithubRepos": (_service, _account, params) => ({
    repos: [],
    ...(params.cursor === undefined && { next_curser: "1" }),
  }),
});

test("two subjects can't claim one name", () => {
  const pin = defineOperations({ "session.Pin": () => {} });
  expect(() => joinTables([pin, undefined, pin])).toThrow('"session.Pin" is defined twice');
});
