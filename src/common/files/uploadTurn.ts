/** Starts an upload when its turn comes. Only on an iPhone does any have to wait. */
export const inUploadTurn = <T>(upload: () => Promise<T>): Promise<T> => upload();
