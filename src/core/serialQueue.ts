/** Runs asynchronous operations one after another, in the order given; one that fails stops no other. */
export class SerialQueue {
  private last: Promise<unknown> = Promise.resolve();

  run<T>(operation: () => Promise<T>): Promise<T> {
    const result = this.last.then(operation, operation);
    this.last = result;
    return result;
  }
}
