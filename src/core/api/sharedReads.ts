import type { Entry } from "../contract/entry";
import type { Reply } from "./exchange";
import { readReply } from "./readReply";

/** Reads on their way: whoever asks for the same meanwhile joins. Nothing stays once they are answered. */
export class SharedReads {
  private readonly running = new Map<string, Promise<Reply>>();

  async read(key: string, entry: Entry, start: () => Promise<Reply>): Promise<object | undefined> {
    const running = this.running.get(key);
    // Parsed anew for each who joins: the first caller may change its own value.
    if (running) return readReply((await running).text, entry);
    const read = start();
    this.running.set(key, read);
    try {
      return (await read).value;
    } finally {
      this.running.delete(key);
    }
  }
}
