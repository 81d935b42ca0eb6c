/*
 * Wraps the platform's switch and takes its colours from the "switch" spec through `colors`. The
 * state stays with the parent, which must pass the new `value` back after `onValueChange`.
 */
import { Switch as PlatformSwitch } from "react-native";
import type { ComponentSpec } from "../../spec/specNames";
import { pick } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import type { Theme } from "../../theme/theme";
import { useTheme } from "../../theme/useTheme";
import type { SwitchView } from "./switchProps";

/** The phone's own switch in the kit's colours. */
export const Switch: SwitchView = ({ value, onValueChange, label, disabled }) => {
  const theme = useTheme();
  const { on, off, thumb } = colors(theme, useSpec("switch"), value);
  return (
    <PlatformSwitch
      accessibilityLabel={label}
      value={value}
      onValueChange={onValueChange}
      disabled={disabled}
      trackColor={{ true: on, false: off }}
      thumbColor={thumb}
      ios_backgroundColor={off}
    />
  );
};

function colors({ skin, glass, resolve }: Theme, spec: ComponentSpec<"switch">, value: boolean) {
  const on = pick(spec, "on");
  const off = pick(spec, "off", "on");
  // The platform takes a track colour for each state but only one thumb colour, so the thumb's
  // follows the current value.
  const now = value ? on : off;
  // The ios skin reads its colours from named parts, with glass colours as fallback for the track;
  // otherwise the track is the root and the thumb is the `handle` part.
  if (skin === "ios") {
    return {
      on: resolve(on.parts.fill?.background) ?? glass?.on,
      off: resolve(off.parts.track?.background) ?? glass?.track,
      thumb: resolve(now.parts.thumb?.background),
    };
  }
  return {
    on: resolve(on.root.background),
    off: resolve(off.root.background),
    thumb: resolve(now.parts.handle?.background),
  };
}
