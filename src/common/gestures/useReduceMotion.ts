import { useEffect, useState } from "react";
import { AccessibilityInfo } from "react-native";

/** Whether the system is set to move as little as possible; false until it has answered. */
export function useReduceMotion(): boolean {
  const [reduced, setReduced] = useState(false);
  useEffect(() => {
    let gone = false;
    AccessibilityInfo.isReduceMotionEnabled().then(
      (answer) => {
        if (!gone) setReduced(answer);
      },
      () => {},
    );
    const listening = AccessibilityInfo.addEventListener("reduceMotionChanged", setReduced);
    return () => {
      gone = true;
      listening.remove();
    };
  }, []);
  return reduced;
}
