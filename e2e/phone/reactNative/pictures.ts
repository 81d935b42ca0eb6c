import type { Device } from "../device";
import type { NativeModules, NativeSide } from "../nativeSide";
import type { Props } from "../viewTree";

/** Android makes a larger picture smaller, unless all of it is asked for. */
const LONGEST_SIDE = 2048;

/** How large a picture is in memory, which is what the app is told once it has loaded. */
export function drawnSize({ system, pictureSize }: Device, { resizeMethod }: Props) {
  const { width, height } = pictureSize;
  const isWhole = system === "ios" || resizeMethod === "none";
  const scale = isWhole ? 1 : Math.min(1, LONGEST_SIDE / Math.max(width, height));
  return { width: Math.round(width * scale), height: Math.round(height * scale) };
}

export const pictures = ({ device }: NativeSide): NativeModules => ({
  ImageLoader: {
    async getSize(uri: string) {
      const { width, height } = device.pictureSize;
      if (device.system === "ios") return [width, height];
      if (uri.startsWith("data:")) throw new Error("Android reads no size from such an address");
      return { width, height };
    },
  },
});
