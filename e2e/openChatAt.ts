import type { Page } from "@playwright/test";
import { visit } from "./visit";

/** Signs in and follows a link to a session. */
export const openChatAt = (page: Page, sessionId: string, person?: string): Promise<void> =>
  visit(page, `/chat/${sessionId}`, person);
