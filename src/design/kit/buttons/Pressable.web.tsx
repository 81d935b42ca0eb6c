import type { KeyboardEvent, Ref } from "react";
import {
  type GestureResponderEvent,
  type Insets,
  Pressable as PlatformPressable,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from "react-native";
import { useTheme } from "../../theme/useTheme";
import { browserStyle } from "../browserStyle";
import type { PressableView, Ripple } from "./pressableProps";

/** A quick tap would be over before its tint is ever painted. */
const PRESS_SHOWN_MS = 100;

/**
 * The toolkit's pressable for browsers knows neither ripple nor `hitSlop`: here the ripple's colour
 * lies on the control while it is pressed, and an unseen box around it takes the touches.
 */
export const Pressable: PressableView = ({
  ripple,
  hitSlop,
  style,
  children,
  ref,
  role,
  ...props
}) => {
  const { color } = useTheme();
  const { onPress, onLongPress, disabled } = props;
  const slop = hitSlop ? outset(hitSlop) : undefined;
  // The toolkit lets the space bar press buttons only, and the Enter key no link without an address.
  const key = role === "link" ? "Enter" : " ";
  const pressByKey = (event: KeyboardEvent & GestureResponderEvent) => {
    if (event.key !== key || event.target !== event.currentTarget || disabled) return;
    event.preventDefault();
    onPress?.(event);
  };
  // Props that the types, made for phones, don't have.
  const inBrowser = {
    delayPressOut: props.onPressOut ? undefined : PRESS_SHOWN_MS,
    onLongPress:
      onLongPress &&
      ((event: GestureResponderEvent) => {
        dropReleaseClick();
        onLongPress(event);
      }),
    onKeyDown: role && role !== "button" ? pressByKey : undefined,
  };

  return (
    <PlatformPressable
      {...props}
      {...inBrowser}
      ref={role === "button" ? (node) => attachButton(node, ref) : ref}
      role={role === "button" ? undefined : role}
      style={(state): StyleProp<ViewStyle> => [
        styles.pressable,
        { outlineColor: color.accentText },
        typeof style === "function" ? style(state) : style,
        // What cuts off the children would cut off their touches too.
        slop && styles.unclipped,
        state.pressed && ripple && tint(ripple),
      ]}
    >
      {(state) => (
        <>
          {slop && !disabled ? <View style={[styles.touchArea, slop]} /> : null}
          {typeof children === "function" ? children(state) : children}
        </>
      )}
    </PlatformPressable>
  );
};

/**
 * Where a finger is lifted after a long press, some browsers still send a click. By then a menu may lie
 * there, which would close or take it for a choice.
 */
function dropReleaseClick() {
  const end = new AbortController();
  const { signal } = end;
  const drop = (event: Event) => {
    end.abort();
    event.preventDefault();
    event.stopPropagation();
  };
  window.addEventListener("click", drop, { capture: true, signal });
  for (const next of ["pointerdown", "keydown"]) {
    window.addEventListener(next, () => end.abort(), { capture: true, signal });
  }
}

/**
 * Given the role, the toolkit draws a <button>, in which HTML allows no other button; rows hold some.
 * So the role goes onto the plain element.
 */
function attachButton(node: View | null, ref: Ref<View> | undefined) {
  if (node instanceof Element) node.setAttribute("role", "button");
  if (typeof ref === "function") return ref(node);
  if (ref) ref.current = node;
}

function outset(slop: number | Insets): ViewStyle {
  const {
    top = 0,
    right = 0,
    bottom = 0,
    left = 0,
  } = typeof slop === "number" ? { top: slop, right: slop, bottom: slop, left: slop } : slop;
  return { top: beyond(top), right: beyond(right), bottom: beyond(bottom), left: beyond(left) };
}

/** Positions count from within the border, which buttons draw 1 wide. */
const beyond = (slop: number) => (slop > 0 ? -slop - 1 : 0);

/** As an image it lies over the background and under the content, and ends at the rounded corners. */
function tint({ color, borderless, radius }: Ripple) {
  const image =
    borderless && radius
      ? `radial-gradient(circle ${radius}px at center, ${color} 98%, transparent)`
      : `linear-gradient(${color}, ${color})`;
  return browserStyle({ backgroundImage: image });
}

const styles = StyleSheet.create({
  // A press that selects text counts as no press.
  pressable: browserStyle({ userSelect: "none" }),
  unclipped: { overflow: "visible" },
  touchArea: { position: "absolute", zIndex: -1 },
});
