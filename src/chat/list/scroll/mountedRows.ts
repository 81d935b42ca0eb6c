import type { MountedRows } from "./mountedRowsPort";

/** Phones keep the list's place themselves, and can't measure a row's position synchronously. */
export const mountedRows: MountedRows = { place: () => false };
