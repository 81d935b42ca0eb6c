/*
 * Fills one user's connectors for the busy scenario, with grants in three different states, tools
 * that differ from the usual, and repositories. It sets the fields directly instead of going
 * through connect, so grants can be old, revoked or in need of a new login.
 */
import { mara } from "../accounts/people";
import { DAY, isoTime } from "../clock";
import type { LocalService } from "../localService";
import { GMAIL_READING } from "./connectors";

/** The first two are projects already; one of them is spelt in another case there. */
const OWN_REPOS = [
  "seed-library",
  "Tide-Clock",
  "bird-count",
  "frost-warning",
  "lending-shelf",
  "repair-cafe",
  "street-trees",
  "choir-scores",
  "allotment-rota",
  "night-sky",
];

/** With these there are more repositories than a page holds. */
const YEARS = Array.from({ length: 24 }, (_, ago) => 2025 - ago);

export function seedBusyConnectors(service: LocalService): void {
  const connectors = service.connectors.of(mara.user_id);
  const old = isoTime(service.clock.wall() - 90 * DAY);
  connectors.grants = [
    { connector_ref: "con_github_old", provider: "github", status: "revoked" },
    {
      connector_ref: "con_github",
      provider: "github",
      status: "active",
      account_login: "mara-lindqvist",
      created_at: old,
    },
    {
      connector_ref: "con_gmail",
      provider: "gmail",
      status: "needs_reauth",
      account_email: mara.email,
      scope_tier: "read_send",
      granted_scopes: [GMAIL_READING],
      created_at: old,
    },
    {
      connector_ref: "con_notion",
      provider: "notion",
      status: "active",
      account_label: "Lindqvist Seeds",
      created_at: old,
    },
  ];
  // adjustTool neither checks nor raises the revision. This tool is merely off, so the user can
  // switch it on again.
  connectors.adjustTool("con_github", "issues", { enabled: false });
  // Being not mutable makes setTool refuse it with "tool_not_mutable", whatever the user asks.
  connectors.adjustTool("con_github", "delete_branch", {
    mutable: false,
    reason: { en: "Turned off for everyone in your workspace", zh: "已为工作区所有成员关闭" },
    enabled: false,
  });
  // A tool that isn't granted is refused in the same way.
  connectors.adjustTool("con_github", "actions", { granted: false });
  // These are 10 + 24 = 34 names. As the list isn't empty, a later connect won't put the starter
  // repositories in its place.
  connectors.repos = [
    ...OWN_REPOS.map((name) => `example/${name}`),
    ...YEARS.map((year) => `town-archive/yearbook-${year}`),
  ];
}
