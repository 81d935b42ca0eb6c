/**
 * First answers by key. A repeat gets the first answer, also one that is still being worked on, and
 * has no effect of its own. What failed is forgotten, since a retry carries the same key.
 */
export class Idempotency {
  private readonly answers = new Map<string, Promise<unknown>>();

  run(key: string, work: () => Promise<unknown>): Promise<unknown> {
    const first = this.answers.get(key);
    if (first) return first;
    const answer = work();
    this.answers.set(key, answer);
    answer.catch(() => this.answers.delete(key));
    return answer;
  }
}
