/** Work that runs once at a time: whoever asks while it runs gets the same result. */
export class SharedWork<T> {
  #running: Promise<T> | undefined;

  get running(): Promise<T> | undefined {
    return this.#running;
  }

  join(start: () => Promise<T>): Promise<T> {
    if (this.#running) return this.#running;
    const running = start().finally(() => {
      if (this.#running === running) this.#running = undefined;
    });
    this.#running = running;
    return running;
  }

  /** Whoever asks from now on starts anew. */
  forget(): void {
    this.#running = undefined;
  }
}
