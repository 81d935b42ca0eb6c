/** Calls code of others. When it throws, the host hears of it, but the caller's own work goes on. */
export function callOut<A extends unknown[]>(
  handler: ((...args: A) => void) | undefined,
  ...args: A
): void {
  try {
    handler?.(...args);
  } catch (error) {
    void Promise.reject(error);
  }
}

/** Listeners in the order in which they came. One may remove itself, or others, while it is called. */
export class Listeners<T> {
  private readonly all = new Set<(value: T) => void>();

  /** Returns the function that removes the listener. */
  add(listener: (value: T) => void): () => void {
    this.all.add(listener);
    return () => {
      this.all.delete(listener);
    };
  }

  clear(): void {
    this.all.clear();
  }

  get isEmpty(): boolean {
    return this.all.size === 0;
  }

  call(value: T): void {
    for (const listener of [...this.all]) callOut(listener, value);
  }
}
