import { useLoadState } from "@/common/load/useLoadState";

export type LightboxImage = {
  readonly key: string;
  readonly label?: string;
  readonly uri?: string;
  /** Asked when there is no `uri`, and only once the picture's page is near. */
  readonly resolve?: () => Promise<string>;
};

/** A picture's address: the one it came with, or the one that is asked for now. */
export function useImageUri(image: LightboxImage): { uri: string | undefined; failed: boolean } {
  const { data, loading } = useLoadState(
    async () => (image.uri ? undefined : image.resolve?.()),
    [image],
  );
  const uri = image.uri || data;
  return { uri, failed: !uri && !loading };
}
