type Change<T> = (data: T) => T;

/**
 * An answer that was on its way when something changed doesn't know of that, and would undo it on
 * screen. So whatever changes during a request is made once more on what the request brings. The same
 * goes for a change of our own that the service is still being told of when the request begins.
 */
export class CrossingChanges<T> {
  private readonly underWay = new Set<Set<Change<T>>>();
  private readonly untold = new Set<Change<T>>();

  async over(request: () => Promise<T>): Promise<T> {
    const changes = new Set(this.untold);
    this.underWay.add(changes);
    try {
      const answer = await request();
      return [...changes].reduce<T>((data, change) => change(data), answer);
    } finally {
      this.underWay.delete(changes);
    }
  }

  add(change: Change<T>): void {
    for (const changes of this.underWay) changes.add(change);
  }

  /** Adds a change that `tell` hands to the service. If that fails, the change is taken back. */
  async telling<Answer>(change: Change<T>, tell: () => Promise<Answer>): Promise<Answer> {
    this.add(change);
    this.untold.add(change);
    try {
      return await tell();
    } catch (error) {
      for (const changes of this.underWay) changes.delete(change);
      throw error;
    } finally {
      this.untold.delete(change);
    }
  }
}
