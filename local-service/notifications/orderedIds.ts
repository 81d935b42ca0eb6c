/**
 * Ids that sort like their times and differ from those of an earlier run. Drawn from the service's
 * random numbers, they would change what the agent does next.
 */
export class OrderedIds {
  private count = 0;

  constructor(private readonly prefix: string) {}

  next(at: number): string {
    this.count += 1;
    return `${this.prefix}_${at.toString(36)}${String(this.count).padStart(5, "0")}`;
  }
}
