/** An address as people read it: without its web scheme and its closing slash. */
export const dispAddr = (address = ""): string =>
  address.replace(/^https?:\/\//, "").replace(/\/$/, "");
