/** How long a client waits for the service to accept an answer to an approval. */
export const ANSWER_APPROVAL_TIMEOUT_MS = 15_000;
