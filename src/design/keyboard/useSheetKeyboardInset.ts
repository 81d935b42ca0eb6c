import { useCallback, useEffect, useLayoutEffect, useRef, useState } from "react";
import {
  Dimensions,
  Keyboard,
  type KeyboardEvent,
  LayoutAnimation,
  Platform,
  type View,
} from "react-native";
import {
  createSheetInsetTracker,
  type SheetInsetTracker,
  sheetContainerBottom,
} from "./sheetInsetTracker";
import { sheetKeyboardEvents } from "./sheetKeyboardEvents";

/** Sheets go on moving after the keyboard is up: then the first measurement was too early. */
const SHEET_SETTLE_MS = [120, 400];

/**
 * Keeps the bottom of a sheet or page above the keyboard. The outermost container takes `ref`,
 * `onLayout`, `collapsable={false}` and, as its bottom padding, `inset`. `reserve` is how much of
 * it the keyboard may cover, such as its padding for the safe area. Destructure the result: the
 * React Compiler skips a component that reads `ref` from an object.
 */
export function useSheetKeyboardInset(reserve = 0) {
  const ref = useRef<View>(null);
  const [inset, setInset] = useState(0);
  const latestReserve = useRef(reserve);
  const tracker = useRef<SheetInsetTracker<KeyboardEvent>>(undefined);

  useLayoutEffect(() => {
    latestReserve.current = reserve;
  }, [reserve]);

  useEffect(() => {
    const events = sheetKeyboardEvents(Platform.OS);
    if (events.length === 0) return;
    const own = createSheetInsetTracker<KeyboardEvent>({
      measure: (done) =>
        ref.current?.measureInWindow((_x, y, _w, h) =>
          done(sheetContainerBottom(Platform.OS, { y, h }, Dimensions.get("window").height)),
        ),
      reserve: () => latestReserve.current,
      commit: (next, event) => {
        if (event) follow(event);
        setInset(next);
      },
    });
    tracker.current = own;

    let settling: ReturnType<typeof setTimeout>[] = [];
    const endSettling = () => {
      settling.forEach(clearTimeout);
      settling = [];
    };
    const settle = () => {
      endSettling();
      settling = SHEET_SETTLE_MS.map((delay) => setTimeout(own.relayout, delay));
    };
    const subscriptions = events.map(({ name, hidden, animate }) =>
      Keyboard.addListener(name, (event) => {
        if (!hidden && !isThere(event.endCoordinates)) return;
        if (hidden) endSettling();
        const top = hidden ? Number.POSITIVE_INFINITY : event.endCoordinates.screenY;
        own.keyboard(top, animate ? event : undefined);
        if (name === "keyboardDidShow") settle();
      }),
    );
    // The system may not report a keyboard that was open before the sheet, for a field beneath it or in
    // another tab.
    const open = Keyboard.isVisible() ? Keyboard.metrics() : undefined;
    if (open && isThere(open)) {
      own.keyboard(open.screenY);
      settle();
    }
    return () => {
      own.stop();
      tracker.current = undefined;
      endSettling();
      for (const subscription of subscriptions) subscription.remove();
    };
  }, []);

  const onLayout = useCallback(() => tracker.current?.relayout(), []);
  return { ref, inset, onLayout };
}

/**
 * While an iPhone is locked, it reports the open keyboard without height at the top of the screen. A
 * sheet that made room for that would be empty.
 */
const isThere = ({ height }: KeyboardEvent["endCoordinates"]) => height > 0;

/** Lets the next change of layout move along with the keyboard. */
function follow({ duration }: KeyboardEvent) {
  if (!(duration > 0)) return;
  const length = Math.max(10, duration);
  // Fabric doesn't know the keyboard's own curve: it would move evenly, and lag behind.
  const type = LayoutAnimation.Types.easeOut;
  LayoutAnimation.configureNext({ duration: length, update: { duration: length, type } });
}
