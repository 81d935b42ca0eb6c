import { ServiceError } from "../serviceError";

/**
 * First answers by key. A repeat gets the first answer, also one that is still being worked on, and
 * has no effect of its own; another request under the same key is refused. What failed is forgotten,
 * since a retry carries the same key.
 */
export class Idempotency {
  private readonly answers = new Map<string, { request: string; answer: Promise<unknown> }>();

  async run(key: string, request: string, work: () => Promise<unknown>): Promise<unknown> {
    const first = this.answers.get(key);
    if (first?.request === request) return first.answer;
    if (
      first &&
      (await first.answer.then(
        () => true,
        () => false,
      ))
    ) {
      throw new ServiceError("CONFLICT", { reason: "idempotency_key_reused" });
    }
    const answer = work();
    this.answers.set(key, { request, answer });
    answer.catch(() => this.answers.delete(key));
    return answer;
  }
}
