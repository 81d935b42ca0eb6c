export type TimeRequest = {
  title: string;
  /** As in "09:00". */
  time: string;
};

/** The time that the user has set, in the same form; nothing when they left it as it was. */
export type PickTime = (request: TimeRequest) => Promise<string | undefined>;
