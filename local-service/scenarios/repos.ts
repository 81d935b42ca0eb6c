const OWN = [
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

const YEARS = Array.from({ length: 24 }, (_, ago) => 2025 - ago);

/** More than a page holds. The first two are projects already, one in other letters. */
export const busyRepos: readonly string[] = [
  ...OWN.map((name) => `example/${name}`),
  ...YEARS.map((year) => `town-archive/yearbook-${year}`),
];
