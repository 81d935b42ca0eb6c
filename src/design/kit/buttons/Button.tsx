import { BlockButton, type BlockButtonKind } from "./BlockButton";
import type { ButtonProps, ButtonVariant } from "./buttonBase";
import { PillButton } from "./PillButton";

const BLOCK_KINDS: Partial<Record<ButtonVariant, BlockButtonKind>> = {
  secondary: "secondary",
  outline: "outline",
  danger: "danger",
};

/** The one button of every screen. `block` makes it as wide as its parent. */
export function Button({ block, variant = "block", size, ...props }: ButtonProps) {
  const kind = block ? BLOCK_KINDS[variant] : undefined;
  if (kind) return <BlockButton {...props} kind={kind} />;
  return <PillButton {...props} size={size} variant={block ? "block" : variant} />;
}
