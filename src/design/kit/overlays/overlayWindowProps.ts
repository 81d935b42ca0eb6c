import type { ReactElement, ReactNode } from "react";

/** A transparent window over the whole app, which fades in and out. */
export type OverlayWindowView = (props: {
  visible: boolean;
  /** Called for the system's back action. */
  onClose: () => void;
  onShow?: () => void;
  /** Lets it rotate with the phone; otherwise it stays in portrait. */
  turns?: boolean;
  children: ReactNode;
}) => ReactElement | null;
