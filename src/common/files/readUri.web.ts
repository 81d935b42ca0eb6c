import { blobAt } from "./browserFiles";

/** At once: a browser reads beside the page, which stays usable meanwhile. */
export const readUri = async (uri: string): Promise<Uint8Array> =>
  new Uint8Array(await (await blobAt(uri)).arrayBuffer());
