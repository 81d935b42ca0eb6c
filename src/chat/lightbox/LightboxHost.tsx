import { createContext, type ReactNode, useCallback, useContext, useState } from "react";
import { useServices } from "@/services/useServices";
import { Lightbox } from "./Lightbox";
import type { LightboxImage } from "./lightboxImage";

type ShowImages = (images: readonly LightboxImage[], index: number) => void;
type Shown = { images: readonly LightboxImage[]; index?: number };

const CLOSED: Shown = { images: [] };

const LightboxCtx = createContext<ShowImages>(() => {});

/** Shows pictures full screen, beginning at one of them. */
export const useLightbox = (): ShowImages => useContext(LightboxCtx);

/**
 * One lightbox for all rows within. It stays open when the list unmounts the row that opened it.
 */
export function LightboxHost({ children }: { children: ReactNode }) {
  const { platform } = useServices();
  const [{ images, index }, setShown] = useState(CLOSED);
  const show = useCallback<ShowImages>((images, index) => setShown({ images, index }), []);
  return (
    <LightboxCtx value={show}>
      {children}
      <Lightbox
        images={images}
        index={index}
        onClose={() => setShown(CLOSED)}
        onOpenExternal={(uri) => platform.openExternal(uri)}
      />
    </LightboxCtx>
  );
}
