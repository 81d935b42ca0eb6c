import type { NativeModules, NativeSide } from "../nativeSide";

const WIDTH = 320;
const HEIGHT = 240;

/** Pictures are never decoded: each is as large as any other. */
export const pictures = ({ device }: NativeSide): NativeModules => ({
  ImageLoader: {
    getSize: async () =>
      device.system === "ios" ? [WIDTH, HEIGHT] : { width: WIDTH, height: HEIGHT },
  },
});
