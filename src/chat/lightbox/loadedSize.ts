import type { LoadedSize } from "./loadedSizePort";

export const loadedSize: LoadedSize = async ({ nativeEvent: { source } }) => ({
  w: source.width,
  h: source.height,
});
