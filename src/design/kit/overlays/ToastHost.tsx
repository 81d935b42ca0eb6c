import { useSyncExternalStore } from "react";
import { useToastHost } from "../../layers/useToastHost";
import { PlacedToast } from "./PlacedToast";
import type { ToastHostView } from "./toastHostProps";
import { toast } from "./toastStore";

export const ToastHost: ToastHostView = ({ top, fallback = false }) => {
  const current = useSyncExternalStore(toast.subscribe, toast.getState);
  const chosen = useToastHost(fallback);
  return current && chosen ? <PlacedToast message={current} top={top} /> : null;
};
