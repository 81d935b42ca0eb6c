import { mara } from "../accounts/people";
import type { LocalService } from "../localService";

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
  connectors.grants = [
    { connector_ref: "con_github_old", provider: "github", status: "revoked" },
    { connector_ref: "con_github", provider: "github", status: "active" },
  ];
  connectors.repos = [
    ...OWN_REPOS.map((name) => `example/${name}`),
    ...YEARS.map((year) => `town-archive/yearbook-${year}`),
  ];
}
