import { useState } from "react";
import { PressPause } from "./pressPause";

/** Nobody reads the warning of an armed control faster. */
const READ_MS = 500;

/**
 * For what can't be undone: the first tap arms the control, which then says what the next one does,
 * and the second runs `action`. The second tap of a double press isn't taken for it. A tap arms only
 * for its `occasion`, such as one opening of a menu.
 */
export function useTwoTaps(
  action: () => void,
  occasion?: string | number,
): { armed: boolean; onPress(): void } {
  const [pause] = useState(() => new PressPause(READ_MS));
  const [armedFor, arm] = useState<{ occasion: typeof occasion }>();
  const armed = armedFor !== undefined && armedFor.occasion === occasion;
  const onPress = () => {
    if (armed) {
      if (!pause.on) action();
    } else {
      pause.begin();
      arm({ occasion });
    }
  };
  return { armed, onPress };
}
