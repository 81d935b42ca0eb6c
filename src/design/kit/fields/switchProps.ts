/*
 * The props contract that both the native and the web switch are typed against.
 */
import type { ReactElement } from "react";

export type SwitchProps = {
  value: boolean;
  onValueChange?: (value: boolean) => void;
  /** For screen readers; never shown. */
  label?: string;
  disabled?: boolean;
};

export type SwitchView = (props: SwitchProps) => ReactElement;
