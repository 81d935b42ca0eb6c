/** Small texts that nobody but this app may read, such as credentials. */
export type SecureKeyValue = {
  get(key: string): Promise<string | null>;
  set(key: string, value: string): Promise<void>;
  delete(key: string): Promise<void>;
  /** Runs the work under a lock that all windows of the app share; a phone has only one. */
  alone<T>(work: () => Promise<T>): Promise<T>;
};
