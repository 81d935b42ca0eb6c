import { useEffect, useState } from "react";
import { AccessibilityInfo } from "react-native";

/** Whether the system was set to move as little as possible when the view came. */
export function useReduceMotion(): boolean {
  const [reduced, setReduced] = useState(false);
  useEffect(() => {
    void AccessibilityInfo.isReduceMotionEnabled().then(setReduced);
  }, []);
  return reduced;
}
