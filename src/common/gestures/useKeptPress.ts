import type { RefObject } from "react";
import { type GestureResponderEvent, Platform } from "react-native";

type Scrolled = { getNativeScrollRef(): unknown };

/**
 * Properties for a list that also scrolls by itself. Whenever a list scrolls under a finger, React Native
 * takes the press away, as if the finger had dragged the list. Android says that it hadn't, an iPhone
 * doesn't, so there `isDragged` has to.
 */
export const useKeptPress = (listRef: RefObject<Scrolled | null>, isDragged: () => boolean) =>
  Platform.OS === "ios" && {
    onScrollShouldSetResponderCapture(event: GestureResponderEvent) {
      // What scrolls sideways within the list tells of that here, too.
      const isList = event.target === listRef.current?.getNativeScrollRef();
      if (isList && !isDragged()) event.stopPropagation();
      return false;
    },
  };
