import { useEffect, useEffectEvent } from "react";
import { BackHandler } from "react-native";
import type { UseBack } from "./backListener";
import { useIsInFront } from "./ownScreen";

export const useBack: UseBack = (onBack, on = true) => {
  const isInFront = useIsInFront();
  const asked = useEffectEvent(() => isInFront() && onBack());
  useEffect(() => {
    if (!on) return;
    const subscription = BackHandler.addEventListener("hardwareBackPress", () => asked());
    return () => subscription.remove();
  }, [on]);
};

/** For a screen of the navigator. A browser's Back closes that by itself, so only Escape asks it. */
export const useScreenBack = useBack;
