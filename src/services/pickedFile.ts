/** One file as a picker gives it. */
export type PickedFile = {
  /** Where it lies on this device. */
  uri: string;
  name: string;
  /** The MIME type, in lower case. */
  type: string;
  /** In bytes. Not every picker knows it, and none tells an empty file from an unknown size. */
  size?: number;
  lastModified?: number;
  /** A voice memo, which no picker gives. */
  source?: "audio";
};

/** A file that waits for the session that it will be uploaded to. */
export type StagedAttachment = PickedFile & { id: string };
