import { useEffect, useEffectEvent } from "react";
import { BackHandler } from "react-native";
import type { UseBack } from "./backListener";

export const useBack: UseBack = (onBack, on = true) => {
  const asked = useEffectEvent(onBack);
  useEffect(() => {
    if (!on) return;
    const subscription = BackHandler.addEventListener("hardwareBackPress", () => asked());
    return () => subscription.remove();
  }, [on]);
};
