import { useEffect } from "react";
import { SystemSigns } from "@/common/navigation/SystemSigns";
import { useNavigation } from "@/common/navigation/useNavigation";
import { Overlay } from "@/design";
import { LightboxBody, type LightboxBodyProps } from "./LightboxBody";
import { LIGHTBOX } from "./lightboxLook";

export type LightboxProps = Omit<LightboxBodyProps, "start"> & {
  /** The picture to begin at; closed without one. */
  index: number | undefined;
};

/** Pictures over the whole screen. Every opening begins afresh. */
export function Lightbox({ index, ...props }: LightboxProps) {
  const last = props.images.length - 1;
  const visible = index !== undefined && last >= 0;
  const navigation = useNavigation();
  useEffect(() => {
    if (!visible) return;
    // On Android the screen beneath decides for the overlay too.
    navigation.setOptions({ orientation: "default" });
    return () => navigation.setOptions({ orientation: "portrait_up" });
  }, [visible, navigation]);
  return (
    <>
      <SystemSigns light={visible} />
      <Overlay
        turns
        visible={visible}
        onClose={props.onClose}
        backdrop={{ color: LIGHTBOX.backdrop }}
      >
        {visible ? <LightboxBody {...props} start={Math.min(index, last)} /> : null}
      </Overlay>
    </>
  );
}
