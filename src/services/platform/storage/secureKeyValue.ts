/** Small texts that nobody but this app may read, such as credentials. */
export type SecureKeyValue = {
  get(key: string): Promise<string | null>;
  set(key: string, value: string): Promise<void>;
  delete(key: string): Promise<void>;
  /**
   * Calls back when another window of the browser may have changed entries: as soon as one deletes any,
   * and whenever this one is in front again, since a window that sleeps hears of nothing.
   */
  onOtherWindow(look: () => void): void;
  /** Runs the work under a lock that all windows of the app share; a phone has only one. */
  alone<T>(work: () => Promise<T>): Promise<T>;
};
