import { ApiError } from "./errors";

/** After any other failure, a reply that can't be read included, the call may have taken effect. */
export const isRefusal = (error: unknown): boolean =>
  error instanceof ApiError && error.status >= 400 && error.status < 500;

/**
 * For a call that makes something, and that somebody asks for again when it has failed. Maybe only the
 * answer was lost: then the same request goes out under the same key, and the service makes nothing twice.
 */
export class RepeatedRequest {
  private unanswered?: { body: string; key: string };

  constructor(private readonly randomId: () => string) {}

  async send<Reply>(
    request: object,
    call: (idempotencyKey: string) => Promise<Reply>,
  ): Promise<Reply> {
    const body = JSON.stringify(request);
    const key = this.unanswered?.body === body ? this.unanswered.key : this.randomId();
    this.unanswered = undefined;
    try {
      return await call(key);
    } catch (error) {
      if (!isRefusal(error)) this.unanswered = { body, key };
      throw error;
    }
  }
}
