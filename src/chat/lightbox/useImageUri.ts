import { useLoadState } from "@/common/load/useLoadState";
import type { LightboxImage } from "./lightboxImage";

/** A picture's address: the one it came with, or the one that is asked for now. */
export function useImageUri(image: LightboxImage): { uri: string | undefined; failed: boolean } {
  const { data, loading } = useLoadState(
    async () => (image.uri ? undefined : image.resolve?.()),
    [image],
  );
  const uri = image.uri || data;
  return { uri, failed: !uri && !loading };
}
