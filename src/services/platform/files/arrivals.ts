type Arrival = {
  make(): Promise<void>;
  making?: Promise<void>;
};

/** Files that have an address, but aren't there yet. */
const awaited = new Map<string, Arrival>();

/** The file at this address will be made as soon as somebody waits for it. */
export function announceFile(uri: string, make: () => Promise<void>): void {
  awaited.set(uri, { make });
}

/** Resolves once the file is there, which most files are already. After a failure it is made anew. */
export async function untilThere(uri: string): Promise<void> {
  const arrival = awaited.get(uri);
  if (!arrival) return;
  arrival.making ??= arrival.make();
  try {
    await arrival.making;
    awaited.delete(uri);
  } catch (error) {
    arrival.making = undefined;
    throw error;
  }
}

/** Nobody wants the file any more. Resolves when it is no longer being made, which can't be stopped. */
export async function callOffFile(uri: string): Promise<void> {
  const making = awaited.get(uri)?.making;
  awaited.delete(uri);
  await making?.catch(() => {});
}
