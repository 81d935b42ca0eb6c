/**
 * The copies of what was picked or recorded, which the system keeps in the app's cache folder until
 * somebody deletes them. Only files in that folder are ever deleted. A browser has none.
 */
export type CachedFiles = {
  /** Where a file is today: an iPhone moves the app's folder with each update of the app. */
  find(uri: string): string;
  /**
   * The address of the copy that a picked document will have. It is made when it is first read: see
   * `untilThere`. A document that was copied already keeps its address.
   */
  copyOf(picked: string): string;
  /** Deletes a copy, also one that is still being made. */
  letGo(uri: string): Promise<void>;
  /** The copies that were written before this time. */
  listBefore(time: number): string[];
  /** Deletes all copies, and the pictures that were shown. */
  empty(): Promise<void>;
};
