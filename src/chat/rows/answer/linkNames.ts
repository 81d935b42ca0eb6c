/** The host of an address, as one would say it. */
export const hostOf = (address = ""): string =>
  address
    .replace(/^https?:\/\//, "")
    .replace(/\/.*$/s, "")
    .replace(/^www\./, "");

export const pullRequestOf = (address: string): string | undefined =>
  /\/pull\/(\d+)/.exec(address)?.[1];
