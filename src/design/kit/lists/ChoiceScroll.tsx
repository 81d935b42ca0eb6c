import { createContext, type ReactNode, useContext, useEffect, useRef } from "react";
import { ScrollView, type ScrollViewProps, View } from "react-native";

/** So much of the row after the chosen one shows as well, or the list would seem to end there. */
const PEEK = 28;

const ShowContext = createContext<(row: View) => void>(() => {});

export type ChoiceScrollProps = Omit<ScrollViewProps, "horizontal" | "children"> & {
  children: ReactNode;
};

/** Scrolls a list of choices, and opens with the chosen row in sight. */
export function ChoiceScroll({ children, onLayout, ...props }: ChoiceScrollProps) {
  const scroll = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  const height = useRef(0);
  /** The chosen row, until it has been brought into sight. */
  const waiting = useRef<View>(null);

  const settle = () => {
    if (!content.current || !waiting.current || height.current === 0) return;
    waiting.current.measureLayout(content.current, (_x, y, _width, rowHeight) => {
      waiting.current = null;
      const end = y + rowHeight + PEEK;
      if (end <= height.current) return;
      content.current?.measure((_left, _top, _whole, contentHeight) => {
        // Behind the last row there is nothing to peek, and the end looks tidier than a place near it.
        if (end > contentHeight) scroll.current?.scrollToEnd({ animated: false });
        else scroll.current?.scrollTo({ y: end - height.current, animated: false });
      });
    });
  };
  const show = (row: View) => {
    waiting.current = row;
    settle();
  };
  return (
    <ShowContext value={show}>
      <ScrollView
        // A keyboard may still be open from beneath, or come back. The first press would only close it.
        keyboardShouldPersistTaps="handled"
        {...props}
        ref={scroll}
        onLayout={(event) => {
          height.current = event.nativeEvent.layout.height;
          settle();
          onLayout?.(event);
        }}
      >
        <View ref={content} collapsable={false}>
          {children}
        </View>
      </ScrollView>
    </ShowContext>
  );
}

/** The ref for the row of a choice, by which a `ChoiceScroll` finds the chosen one. */
export function useShownChoice(chosen: boolean | undefined) {
  const row = useRef<View>(null);
  const show = useContext(ShowContext);
  const first = useRef({ chosen, show });
  useEffect(() => {
    // Only as the list opens: what is pressed later is in sight already.
    if (first.current.chosen && row.current) first.current.show(row.current);
  }, []);
  return row;
}
