/*
 * Where a new session runs is kept as one text: one of these two, or the id of one of the user's
 * machines.
 */

/** The user's cloud computer. */
export const CLOUD_HOST = "cloud";
/** The device that the client runs on, where that can run sessions. */
export const LOCAL_HOST = "local";
