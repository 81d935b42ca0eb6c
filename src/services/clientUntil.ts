import type { ApiClient } from "@/core/api/apiClient";

/**
 * The client as screens and services of one user have it. Once that user has gone it sends nothing,
 * and a call that is still out never settles: no later step of theirs runs for the next user, and
 * nobody is told of a failure.
 */
export function clientUntil(hasEnded: () => boolean, client: ApiClient): ApiClient {
  return {
    call: (operationId, ...rest) =>
      new Promise((resolve, reject) => {
        if (hasEnded()) return;
        client.call(operationId, ...rest).then(
          (reply) => hasEnded() || resolve(reply),
          (error: unknown) => hasEnded() || reject(error),
        );
      }),
  };
}
