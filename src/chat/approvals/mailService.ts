import type { ApprovalRequest } from "@/timeline/fold/eventPayloads";

const SERVICES: ReadonlyMap<string | undefined, string> = new Map([
  ["gmail_send", "Gmail"],
  ["outlook_send", "Outlook"],
]);

/** Who would carry the email, if the request is to send one. That counts for more than its kind. */
export const mailService = ({ action }: ApprovalRequest): string | undefined =>
  SERVICES.get(action?.kind);
