/** The host of an address, without "www.". */
export const hostOf = (address = ""): string =>
  address
    .replace(/^https?:\/\//, "")
    .replace(/\/.*$/s, "")
    .replace(/^www\./, "");

export const pullRequestOf = (address: string): string | undefined =>
  /\/pull\/(\d+)/.exec(address)?.[1];
