import { randomUUID } from "node:crypto";
import type { Random } from "../random";
import { ServiceError } from "../serviceError";
import { type FileContent, type FileFacts, factsOf, type SampleFile } from "./fileFacts";

export type Attachment = FileFacts & {
  /** Nobody's for a sample, which everyone may have. */
  ownerId?: string;
  /** The secret parts of the file's two addresses, which ask for no token. */
  readKey: string;
  writeKey: string;
  /** Not there until the upload has arrived. */
  bytes?: Buffer;
};

/** The files that messages refer to. They belong to a user, so that a fork has those of its origin. */
export class Attachments {
  private readonly all = new Map<string, Attachment>();

  constructor(
    private readonly random: Random,
    samples: readonly SampleFile[],
  ) {
    for (const sample of samples) this.add(factsOf(sample), undefined, Buffer.from(sample.content));
  }

  /** Makes a place for a file whose bytes are still to come. */
  expect(ownerId: string, facts: Omit<FileFacts, "ref">): Attachment {
    return this.add({ ...facts, ref: this.random.id("att") }, ownerId);
  }

  /** Puts a whole file in, and gives what a message says of it. */
  put(ownerId: string, file: FileContent & { ref?: string }): FileFacts {
    const facts = factsOf({ ...file, ref: file.ref ?? this.random.id("att") });
    this.add(facts, ownerId, Buffer.from(file.content));
    return facts;
  }

  find(userId: string, ref: string): Attachment | undefined {
    const found = this.all.get(ref);
    return found && (found.ownerId ?? userId) === userId ? found : undefined;
  }

  /** The file that an address leads to. */
  unlock(ref: string, which: "readKey" | "writeKey", key: unknown): Attachment {
    const found = this.all.get(ref);
    if (!found || found[which] !== key) throw new ServiceError("NOT_FOUND");
    return found;
  }

  ownedBy(userId: string): Attachment[] {
    return [...this.all.values()].filter(({ ownerId }) => ownerId === userId);
  }

  private add(facts: FileFacts, ownerId?: string, bytes?: Buffer): Attachment {
    const attachment = { ...facts, ownerId, bytes, readKey: randomUUID(), writeKey: randomUUID() };
    this.all.set(facts.ref, attachment);
    return attachment;
  }
}
