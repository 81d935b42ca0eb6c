import { type ReactNode, useContext, useEffect, useRef, useState } from "react";
import { View, type ViewStyle } from "react-native";
import { LOOK_MS, Standing } from "./standing";
import { usePressFilter } from "./usePressFilter";
import { UserScrollCtx } from "./userScroll";

type Props = {
  /** Up to how many points the card may move from one look to the next and still take presses. */
  play?: number;
  children: ReactNode;
};

const UNTOUCHABLE: ViewStyle = { pointerEvents: "none" };

/**
 * Around a card that waits for a decision. A press counts only for what was read: the card takes none
 * until it has stood in its place for a while, whatever has moved it, and none if it has moved just now.
 */
export function OpenCard({ play, children }: Props) {
  const ref = useRef<View>(null);
  const isUserScrolling = useContext(UserScrollCtx);
  const [standing] = useState(() => new Standing(play));
  const [takesPresses, setTakesPresses] = useState(false);
  useEffect(() => {
    const look = () => setTakesPresses(standing.look(lowerEdge(ref.current), isUserScrolling()));
    look();
    const timer = setInterval(look, LOOK_MS);
    return () => clearInterval(timer);
  }, [standing, isUserScrolling]);
  const filter = usePressFilter(
    ref,
    () => !isUserScrolling() && standing.hasLeft(lowerEdge(ref.current)),
  );
  return (
    <View
      ref={ref}
      // A phone would else build the view anew when the style goes, and a field in it would lose the focus.
      collapsable={false}
      {...filter}
      style={takesPresses ? undefined : UNTOUCHABLE}
    >
      {children}
    </View>
  );
}

const lowerEdge = (card: View | null) => card?.getBoundingClientRect().bottom ?? Number.NaN;
