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
import { moveByKey } from "./moveByKey";
import type { PressableView, Ripple } from "./pressableProps";

/** A quick tap would be over before its tint is ever painted. */
const PRESS_SHOWN_MS = 100;

/**
 * react-native-web's Pressable has neither ripple nor `hitSlop`. Here the ripple's colour tints the
 * control while it is pressed, and an invisible box around it takes the touches.
 */
export const Pressable: PressableView = ({
  ripple,
  hitSlop,
  style,
  children,
  ref,
  role,
  note,
  actions: _,
  ...props
}) => {
  const { color } = useTheme();
  const { onPress, onLongPress, disabled } = props;
  const slop = hitSlop ? outset(hitSlop) : undefined;
  // react-native-web presses only buttons on Space, and ignores Enter on a link without an `href`.
  const key = role === "link" ? "Enter" : " ";
  const onKeyDown = (event: KeyboardEvent & GestureResponderEvent) => {
    if (event.target !== event.currentTarget) return;
    if (moveByKey(event.currentTarget, event.key)) return event.preventDefault();
    if (!role || role === "button" || event.key !== key || disabled) return;
    event.preventDefault();
    onPress?.(event);
  };
  // Props of react-native-web that React Native's types lack.
  const inBrowser = {
    ...(role && NOT_SELECTABLE.has(role) && currentFor(props["aria-selected"])),
    delayPressOut: props.onPressOut ? undefined : PRESS_SHOWN_MS,
    onLongPress:
      onLongPress &&
      ((event: GestureResponderEvent) => {
        dropReleaseClick();
        onLongPress(event);
      }),
    onKeyDown,
    // The menu key sends this event too. After a long press by finger it was prevented already.
    onContextMenu:
      onLongPress &&
      ((event: GestureResponderEvent) => {
        if (disabled || event.defaultPrevented) return;
        event.preventDefault();
        event.stopPropagation();
        onLongPress(event);
      }),
  };

  return (
    <PlatformPressable
      {...props}
      {...inBrowser}
      ref={role === "button" ? (node) => attachButton(node, ref, note) : ref}
      role={role === "button" ? undefined : role}
      style={(state): StyleProp<ViewStyle> => [
        styles.pressable,
        { outlineColor: color.accentText },
        typeof style === "function" ? style(state) : style,
        // `overflow: "hidden"` would clip the enlarged touch area too.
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

/** Roles that HTML allows no `aria-selected`. The chosen one of their kind is the current one. */
const NOT_SELECTABLE: ReadonlySet<string> = new Set(["button", "link", "menuitem"]);

const currentFor = (selected: boolean | undefined) => ({
  "aria-selected": undefined,
  "aria-current": selected || undefined,
});

/**
 * Some browsers still send a click when the finger lifts after a long press. By then a menu may be
 * open under it, which would close or take the click for a choice.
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
 * For `role="button"` react-native-web renders a <button>, and HTML allows no button inside
 * another, as rows have them. So the role is set on the plain element by hand. It also drops
 * `aria-description`.
 */
function attachButton(node: View | null, ref: Ref<View> | undefined, note: string | undefined) {
  if (node instanceof Element) {
    node.setAttribute("role", "button");
    if (note) node.setAttribute("aria-description", note);
    else node.removeAttribute("aria-description");
  }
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

/** Absolute positions start inside the border, which is 1 wide on buttons. */
const beyond = (slop: number) => (slop > 0 ? -slop - 1 : 0);

/**
 * A background image lies over the background colour and under the content, and follows the rounded
 * corners.
 */
function tint({ color, borderless, radius }: Ripple) {
  const image =
    borderless && radius
      ? `radial-gradient(circle ${radius}px at center, ${color} 98%, transparent)`
      : `linear-gradient(${color}, ${color})`;
  return browserStyle({ backgroundImage: image });
}

const styles = StyleSheet.create({
  // react-native-web cancels a press that selects text.
  pressable: browserStyle({ userSelect: "none", outlineOffset: "2px" }),
  unclipped: { overflow: "visible" },
  touchArea: { position: "absolute", zIndex: -1 },
});
