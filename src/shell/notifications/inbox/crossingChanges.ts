type Change<T> = (data: T) => T;

/**
 * An answer that was on its way when something changed doesn't know of that, and would undo it on
 * screen. So whatever changes during a request is made once more on what the request brings.
 */
export class CrossingChanges<T> {
  private readonly underWay = new Set<Set<Change<T>>>();

  async over(request: () => Promise<T>): Promise<T> {
    const changes = new Set<Change<T>>();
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

  takeBack(change: Change<T>): void {
    for (const changes of this.underWay) changes.delete(change);
  }
}
