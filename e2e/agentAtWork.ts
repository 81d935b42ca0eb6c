import type { LocalService } from "@local-service/localService";
import { expect } from "@playwright/test";

/**
 * One agent of the busy account is still at work when a journey begins, and tells its user soon after.
 * Whoever counts notices, or has the next call for them fail, lets it finish first.
 */
export const agentAtWorkEnded = ({ notifications }: LocalService) =>
  expect
    .poll(() => notifications.unread("usr_mara").map(({ ref }) => ref))
    .toContain("session:ses_benches");
