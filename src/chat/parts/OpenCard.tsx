import { type ReactNode, useContext, useEffect, useRef, useState } from "react";
import { View, type ViewStyle } from "react-native";
import { useIsInFront } from "@/design";
import { LOOK_MS, NOWHERE, type Place, Standing } from "./standing";
import { usePressFilter } from "./usePressFilter";
import { UserScrollCtx } from "./userScroll";

type Props = {
  /** Up to how many points the card may move up or down from one look to the next and still take presses. */
  play?: number;
  children: ReactNode;
};

const UNTOUCHABLE: ViewStyle = { pointerEvents: "none" };

/**
 * Around a card that waits for a decision. A press counts only for what was read: the card takes none
 * until it has stood in its place for a while, whatever has moved it, and none if it has moved just now.
 * While a sheet covers it, it stands nowhere: the press that closes the sheet may be a double one.
 */
export function OpenCard({ play, children }: Props) {
  const ref = useRef<View>(null);
  const isUserScrolling = useContext(UserScrollCtx);
  const isInFront = useIsInFront();
  const [standing] = useState(() => new Standing(play));
  const [takesPresses, setTakesPresses] = useState(false);
  useEffect(() => {
    const look = () => {
      const place = isInFront() ? placeOf(ref.current) : NOWHERE;
      setTakesPresses(standing.look(place, isUserScrolling()));
    };
    look();
    const timer = setInterval(look, LOOK_MS);
    return () => clearInterval(timer);
  }, [standing, isUserScrolling, isInFront]);
  const filter = usePressFilter(
    ref,
    () => !isUserScrolling() && standing.hasLeft(placeOf(ref.current)),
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

function placeOf(card: View | null): Place {
  if (!card) return NOWHERE;
  const { right, bottom } = card.getBoundingClientRect();
  // In a wide browser window the app stands in a frame, which moves when that changes its size.
  const frame = globalThis.frameElement?.getBoundingClientRect();
  return { right: right + (frame?.left ?? 0), bottom: bottom + (frame?.top ?? 0) };
}
