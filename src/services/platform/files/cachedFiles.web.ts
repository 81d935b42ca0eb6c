import type { CachedFiles } from "./cachedFilesPort";

/** A page reads what was picked from where it lies. */
export const cachedFiles: CachedFiles = {
  find: (uri) => uri,
  copyOf: (picked) => picked,
  letGo: async () => {},
  listBefore: () => [],
  empty: async () => {},
};
