import { ATTACH_MAX_COUNT } from "@/core/outbox/attachmentLimits";
import { ATTACH_MAX_TOTAL } from "./limits";

type Sized = { size?: number };

/** What is left of one message's limits. A file of unknown size takes a place, but no bytes. */
export class MessageRoom {
  private places: number;
  private bytes: number;

  constructor(held: readonly Sized[]) {
    this.places = ATTACH_MAX_COUNT - held.length;
    this.bytes = held.reduce((left, { size = 0 }) => left - size, ATTACH_MAX_TOTAL);
  }

  /** Takes the room for a file, or names the limit that it would pass and takes none. */
  take({ size = 0 }: Sized): "count" | "total" | undefined {
    if (this.places <= 0) return "count";
    if (size > this.bytes) return "total";
    this.places -= 1;
    this.bytes -= size;
    return undefined;
  }
}
