import { use } from "react";
import { Text, type ViewStyle } from "react-native";
import type { SpecBox } from "../../spec/specBox";
import type { ComponentSpec, VariantName } from "../../spec/specNames";
import { boxStyle, pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { alpha } from "../../theme/colorMath";
import { LARGE_LETTERS, useLargeLetters } from "../../theme/largeLetters";
import { iosRingShadow } from "../../theme/skinLooks";
import type { Theme } from "../../theme/theme";
import { useTheme } from "../../theme/useTheme";
import { ownColors } from "../ownColors";
import { type ButtonProps, type ButtonVariant, buttonStyles as styles } from "./buttonBase";
import { GroupName } from "./namedGroupProps";
import { Pressable } from "./Pressable";
import { rippleOf, touchSlop } from "./rippleOf";

const SPEC_VARIANTS: Record<ButtonVariant, VariantName<"button">> = {
  filled: "filled",
  secondary: "secondary",
  block: "block",
  pill: "pill",
  small: "pill-small",
  outline: "pill-outline",
  nav: "nav-action",
  link: "link",
  danger: "danger",
};

const SMALL = { minHeight: 38, paddingLeft: 18, paddingRight: 18 };

type Props = Omit<ButtonProps, "block">;

/** The button that takes its look from the component spec. */
export function PillButton({ title, onPress, disabled, icon, style, size, ...props }: Props) {
  const theme = useTheme();
  const spec = useSpec("button");
  const { variant = "block" } = props;
  const large = useLargeLetters();
  const wraps = props.wraps || large;
  const name = SPEC_VARIANTS[variant];
  const { root } = pick(spec, name, "filled");
  const small = size === "small";
  const height = small ? SMALL.minHeight : root.h;
  const faded = disabled ? disabledLook(theme, spec, root) : undefined;
  const ringed = variant === "outline" || variant === "danger";
  const ring = ringed ? iosRingShadow(theme, variant) : undefined;

  return (
    <Pressable
      role="button"
      aria-label={props.label}
      aria-disabled={disabled}
      aria-pressed={props.chosen}
      accessibilityHint={use(GroupName)}
      disabled={disabled}
      onPress={onPress}
      ripple={rippleOf(theme, theme.resolve(root.text?.color))}
      hitSlop={touchSlop(theme, { h: height })}
      style={({ pressed }) => [
        styles.button,
        boxStyle(root, theme, { size: "h" }),
        root.background && ownColors,
        isPill(root) && styles.pill,
        variant === "block" && styles.block,
        small && SMALL,
        wraps && height ? grown(height) : null,
        ring ? { boxShadow: ring } : null,
        pressed && theme.skin === "ios" && pressedLook(theme, spec, name),
        faded?.box,
        style,
      ]}
    >
      {icon}
      <Text
        numberOfLines={wraps ? undefined : 1}
        // It stands beside a page's title.
        maxFontSizeMultiplier={variant === "nav" ? LARGE_LETTERS : undefined}
        style={[
          styles.label,
          textStyle(root.text, theme),
          small && { fontSize: 14 },
          faded && { color: faded.label },
        ]}
      >
        {title}
      </Text>
    </Pressable>
  );
}

/** Such a button stays one when it is drawn higher than its spec says. */
const isPill = ({ h, radius }: SpecBox) => h !== undefined && radius === h / 2;

/** For a title that may wrap: the button grows, and keeps the corner radius of a single line. */
function grown(height: number): ViewStyle {
  return {
    minHeight: height,
    paddingTop: 8,
    paddingBottom: 8,
    borderRadius: height / 2,
  };
}

/** In the ios skin two variants have a pressed twin; the others fade while they are pressed. */
function pressedLook(
  theme: Theme,
  spec: ComponentSpec<"button">,
  name: VariantName<"button">,
): ViewStyle {
  const hasTwin = name === "filled" || name === "secondary";
  const root = hasTwin ? pick(spec, `${name}-pressed`, null).root : undefined;
  if (!root?.background) return { opacity: 0.7 };
  const { background, transform } = root;
  return boxStyle({ background, transform }, theme, { transform: true });
}

function disabledLook(theme: Theme, spec: ComponentSpec<"button">, root: SpecBox) {
  const { color, resolve, skin } = theme;
  const disabled = pick(spec, "disabled", null).root;
  const background = resolve(disabled.background);
  if (skin === "ios") {
    return {
      box: { backgroundColor: background ?? color.fillStrong },
      label: resolve(disabled.icon?.color ?? disabled.text?.color) ?? color.textTertiary,
    };
  }
  const container = alpha(color.textHeading, 0.12);
  return {
    box: root.background
      ? { backgroundColor: background ?? container, borderColor: "transparent" }
      : { borderColor: root.borderWidth ? container : "transparent" },
    label: alpha(color.textHeading, 0.38),
  };
}
