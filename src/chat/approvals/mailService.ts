import type { ApprovalRequest } from "@/timeline/fold/eventPayloads";

const SERVICES: ReadonlyMap<string | undefined, string> = new Map([
  ["gmail_send", "Gmail"],
  ["outlook_send", "Outlook"],
]);

/**
 * The mail service's name, if the request is to send an email. Such a request gets the mail card,
 * whatever its kind.
 */
export const mailService = ({ action }: ApprovalRequest): string | undefined =>
  SERVICES.get(action?.kind);
