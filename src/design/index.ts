/**
 * The kit's public face, for views. Code that must run without the UI toolkit imports the one file
 * that it needs.
 */

export { Back, BackArrow, Check, Chevron, Close, Plus, UpDown } from "./icons/glyphs";
export { Icon, type IconProps } from "./icons/Icon";
export { type IconName, iconXml, isIconName } from "./icons/iconSets";
export {
  CONNECTOR_MARKS,
  connectorMark,
  HARNESS_MARKS,
  harnessMark,
  VENDOR_MARKS,
  vendorMark,
} from "./icons/marks";
export { PlusMark } from "./icons/PlusMark";
export { PLUS_COLORS, PLUS_TEXT } from "./icons/plusStyles";
export {
  KeyboardAvoidingPage,
  type KeyboardAvoidingPageProps,
} from "./keyboard/KeyboardAvoidingPage";
export { useSheetKeyboardInset } from "./keyboard/useSheetKeyboardInset";
export { AgentText } from "./kit/AgentText";
export { afterOverlay } from "./kit/afterOverlay";
export { BottomBar } from "./kit/BottomBar";
export { Button } from "./kit/Button";
export { ButtonRow } from "./kit/ButtonRow";
export { browserStyle } from "./kit/browserStyle";
export type { ButtonProps, ButtonVariant } from "./kit/buttonProps";
export { Caption, type CaptionProps } from "./kit/Caption";
export { Checkbox, type CheckboxProps } from "./kit/Checkbox";
export { Chip, type ChipProps } from "./kit/Chip";
export { ChoiceChips, type ChoiceChipsProps } from "./kit/ChoiceChips";
export { ContextMenu, type ContextMenuItem, type ContextMenuProps } from "./kit/ContextMenu";
export { confirmAlert } from "./kit/confirmAlert";
export type { ConfirmRequest } from "./kit/confirmRequest";
export { DiffStat } from "./kit/DiffStat";
export { DotBars, type DotBarsProps } from "./kit/DotBars";
export { barCells, DOT } from "./kit/dotGrid";
export { FieldRow, type FieldRowProps } from "./kit/FieldRow";
export { Group, type GroupProps, RowGroup } from "./kit/Group";
export type { GroupAction } from "./kit/GroupActionButton";
export { BADGE_TILES, type BadgeTone, IconBadge, type IconBadgeProps } from "./kit/IconBadge";
export { IconButton, type IconButtonProps } from "./kit/IconButton";
export { InlineCard, type InlineCardProps } from "./kit/InlineCard";
export { Input, type InputProps } from "./kit/Input";
export { Inset, type InsetProps } from "./kit/Inset";
export { LiveDot } from "./kit/LiveDot";
export { MenuItem, type MenuItemProps } from "./kit/MenuItem";
export { MenuSection } from "./kit/MenuSection";
export { type MenuTile, MenuTiles } from "./kit/MenuTiles";
export { Mono, type MonoProps } from "./kit/Mono";
export { NeedsTag, type NeedsTagProps } from "./kit/NeedsTag";
export { OptionRow, type OptionRowProps } from "./kit/OptionRow";
export { Overlay, type OverlayProps } from "./kit/Overlay";
export { PickerBack, type PickerBackProps } from "./kit/PickerBack";
export { PickerCard, type PickerCardProps } from "./kit/PickerCard";
export { PickerLabel } from "./kit/PickerLabel";
export { PickerRow, type PickerRowProps } from "./kit/PickerRow";
export { Placeholder, type PlaceholderProps } from "./kit/Placeholder";
export { PopoverMenu, type PopoverMenuProps } from "./kit/PopoverMenu";
export { Pressable } from "./kit/Pressable";
export { PressableCard } from "./kit/PressableCard";
export { ProgressBar, type ProgressBarProps } from "./kit/ProgressBar";
export type { PressableProps, Ripple } from "./kit/pressableProps";
export { pressRipple, roundRipple, touchSlop } from "./kit/pressRipple";
export { Radio } from "./kit/Radio";
export { RingSpinner } from "./kit/RingSpinner";
export { Row, type RowProps } from "./kit/Row";
export { RowIcon } from "./kit/RowIcon";
export { Screen, type ScreenProps } from "./kit/Screen";
export { SearchField, type SearchFieldProps } from "./kit/SearchField";
export {
  type Segment,
  SegmentedControl,
  type SegmentedControlProps,
} from "./kit/SegmentedControl";
export { SelectRow, type SelectRowProps } from "./kit/SelectRow";
export { SheetHeader, type SheetHeaderProps } from "./kit/SheetHeader";
export { Spinner } from "./kit/Spinner";
export { StateView, type StateViewProps } from "./kit/StateView";
export { Switch } from "./kit/Switch";
export type { SwitchProps } from "./kit/switchProps";
export { Tag, type TagProps, type TagTone, tagColors } from "./kit/Tag";
export { TextArea, type TextAreaProps } from "./kit/TextArea";
export { ThreadRow, type ThreadRowProps } from "./kit/ThreadRow";
export { Toast } from "./kit/Toast";
export { ToastHost, type ToastHostProps } from "./kit/ToastHost";
export { Turning } from "./kit/Turning";
export { showToast } from "./kit/toastStore";
export { Unfolding } from "./kit/Unfolding";
export { UnreadDot } from "./kit/UnreadDot";
export { UserBubble } from "./kit/UserBubble";
export { HeaderHeightContext, useHeaderInset } from "./kit/useHeaderInset";
export { type PageMetrics, useMetrics } from "./kit/useMetrics";
export { type PromptRequest, usePrompt } from "./kit/usePrompt";
export { useTouchPick } from "./kit/useTouchPick";
export { withLayerOverlays } from "./kit/withLayerOverlays";
export { LayerKeyContext } from "./layers/LayerKeyContext";
export { LayerOverlays } from "./layers/LayerOverlays";
export { type LayerKey, type LayerOverlay, layerRegistry } from "./layers/layerRegistry";
export type { ShellSpec } from "./spec/shellTables";
export type { ComponentSpec, SpecBox, SpecText, Variant } from "./spec/specBox";
export { boxStyle, pick, side, textStyle } from "./spec/styles";
export { useDrawerBg, useShellSpec } from "./spec/useShellSpec";
export { useSpec } from "./spec/useSpec";
export { alpha, mix } from "./theme/colorMath";
export type { Family, Mode, Skin } from "./theme/families";
export { FAMILIES } from "./theme/families";
export { statusBarStyle } from "./theme/skinLooks";
export { ThemeProvider, type ThemeSettings, useThemeSettings } from "./theme/ThemeProvider";
export { buildTheme, type Theme } from "./theme/theme";
export { useTheme } from "./theme/useTheme";
