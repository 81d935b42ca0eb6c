/**
 * The kit's public face: every view outside this folder imports from here. Code that must run
 * without React Native imports the one file that it needs.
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
export { PLUS_COLORS, PLUS_TEXT, PlusMark } from "./icons/PlusMark";
export { KeyboardAvoidingPage } from "./keyboard/KeyboardAvoidingPage";
export { useKeyboardShown } from "./keyboard/useKeyboardShown";
export { useSheetKeyboardInset } from "./keyboard/useSheetKeyboardInset";
export { browserStyle, leftOut } from "./kit/browserStyle";
export { Button } from "./kit/buttons/Button";
export { ButtonRow } from "./kit/buttons/ButtonRow";
export type { ButtonProps, ButtonVariant } from "./kit/buttons/buttonBase";
export { Chip, type ChipProps } from "./kit/buttons/Chip";
export { HeadingButton } from "./kit/buttons/HeadingButton";
export { IconButton, type IconButtonProps } from "./kit/buttons/IconButton";
export { innerRing } from "./kit/buttons/innerRing";
export { NamedGroup } from "./kit/buttons/NamedGroup";
export { Pressable } from "./kit/buttons/Pressable";
export { PressableCard } from "./kit/buttons/PressableCard";
export type { PressableProps, Ripple } from "./kit/buttons/pressableProps";
export { PressPause } from "./kit/buttons/pressPause";
export { rippleOf, roundRipple, touchSlop } from "./kit/buttons/rippleOf";
export { useTwoTaps } from "./kit/buttons/useTwoTaps";
export { Checkbox, type CheckboxProps, CheckMark } from "./kit/fields/Checkbox";
export { ChoiceChips, type ChoiceChipsProps } from "./kit/fields/ChoiceChips";
export { FieldRow, type FieldRowProps, LITERAL } from "./kit/fields/FieldRow";
export { Input, type InputProps } from "./kit/fields/Input";
export { Radio } from "./kit/fields/Radio";
export { SearchField, type SearchFieldProps } from "./kit/fields/SearchField";
export {
  type Segment,
  SegmentedControl,
  type SegmentedControlProps,
} from "./kit/fields/SegmentedControl";
export { Switch } from "./kit/fields/Switch";
export type { SwitchProps } from "./kit/fields/switchProps";
export { TextArea, type TextAreaProps } from "./kit/fields/TextArea";
export {
  ChoiceScroll,
  type ChoiceScrollProps,
  useShownChoice,
} from "./kit/lists/ChoiceScroll";
export { Group, type GroupProps, RowGroup } from "./kit/lists/Group";
export type { GroupAction } from "./kit/lists/GroupActionButton";
export { BADGE_TILES, type BadgeTone, IconBadge, type IconBadgeProps } from "./kit/lists/IconBadge";
export { OptionRow, type OptionRowProps } from "./kit/lists/OptionRow";
export { PickerBack, type PickerBackProps } from "./kit/lists/PickerBack";
export { PickerCard, type PickerCardProps, PickerLabel } from "./kit/lists/PickerCard";
export { PickerRow, type PickerRowProps } from "./kit/lists/PickerRow";
export { Row, RowIcon, type RowProps } from "./kit/lists/Row";
export { SelectRow, type SelectRowProps } from "./kit/lists/SelectRow";
export { ThreadRow, type ThreadRowProps } from "./kit/lists/ThreadRow";
export {
  ContextMenu,
  type ContextMenuItem,
  type ContextMenuProps,
} from "./kit/overlays/ContextMenu";
export { confirmAlert } from "./kit/overlays/confirmAlert";
export type { ConfirmRequest } from "./kit/overlays/confirmRequest";
export { FieldDialog } from "./kit/overlays/FieldDialog";
export { MenuItem, type MenuItemProps } from "./kit/overlays/MenuItem";
export { type MenuTile, MenuTiles } from "./kit/overlays/MenuTiles";
export { Overlay, type OverlayProps } from "./kit/overlays/Overlay";
export { afterOverlay } from "./kit/overlays/overlayTurn";
export { MenuSection, PopoverMenu, type PopoverMenuProps } from "./kit/overlays/PopoverMenu";
export { Toast } from "./kit/overlays/Toast";
export { ToastHost } from "./kit/overlays/ToastHost";
export { showToast } from "./kit/overlays/toastStore";
export { useDoublePressGuard } from "./kit/overlays/useDoublePressGuard";
export { type PromptRequest, usePrompt } from "./kit/overlays/usePrompt";
export { withLayerOverlays } from "./kit/overlays/withLayerOverlays";
export { ownColors } from "./kit/ownColors";
export { BalancedText } from "./kit/page/BalancedText";
export { BottomBar } from "./kit/page/BottomBar";
export { Caption, type CaptionProps } from "./kit/page/Caption";
export { Command } from "./kit/page/Command";
export { FoldButton } from "./kit/page/FoldButton";
export { fadeTo } from "./kit/page/fadeTo";
export { InlineCard, type InlineCardProps } from "./kit/page/InlineCard";
export { Inset, type InsetProps } from "./kit/page/Inset";
export { LongText, textPieces } from "./kit/page/LongText";
export { Mono, type MonoProps } from "./kit/page/Mono";
export { AgentText, UserBubble } from "./kit/page/messageTexts";
export { OpeningCtx } from "./kit/page/opening";
export { Placeholder, type PlaceholderProps } from "./kit/page/Placeholder";
export { Screen, type ScreenBodyProps } from "./kit/page/Screen";
export { SheetHeader, type SheetHeaderProps } from "./kit/page/SheetHeader";
export { GIVES_WAY, SplitLine } from "./kit/page/SplitLine";
export { Unfolding } from "./kit/page/Unfolding";
export { HeaderHeightContext, useHeaderInset } from "./kit/page/useHeaderInset";
export { useMoreAhead } from "./kit/page/useMoreAhead";
export { useScrolledTo } from "./kit/page/useScrolledTo";
export { Alert, type AlertProps } from "./kit/status/Alert";
export { DiffStat } from "./kit/status/DiffStat";
export { DotBars, type DotBarsProps } from "./kit/status/DotBars";
export { barCells, DOT } from "./kit/status/dotGrid";
export { NeedsTag, type NeedsTagProps } from "./kit/status/NeedsTag";
export { ProgressBar, type ProgressBarProps } from "./kit/status/ProgressBar";
export { picture } from "./kit/status/picture";
export { RingSpinner } from "./kit/status/RingSpinner";
export { Spinner } from "./kit/status/Spinner";
export { StateView, type StateViewProps } from "./kit/status/StateView";
export { LiveDot, UnreadDot } from "./kit/status/statusDots";
export { Tag, type TagProps, type TagTone, tagColors } from "./kit/status/Tag";
export { Turning } from "./kit/status/Turning";
export { touchPlace } from "./kit/status/touchPlace";
export { useLoop } from "./kit/status/useLoop";
export { useTouchPick } from "./kit/status/useTouchPick";
export { wrappedText } from "./kit/wrappedText";
export { announce } from "./layers/announce";
export { isFocusByKeys } from "./layers/focusByKeys";
export { focusReader } from "./layers/focusReader";
export { LayerOverlays } from "./layers/LayerOverlays";
export {
  type LayerKey,
  LayerKeyContext,
  type LayerOverlay,
  layerRegistry,
} from "./layers/layerRegistry";
export { useIsInFront } from "./layers/ownScreen";
export { useAnnounced } from "./layers/useAnnounced";
export { useBack, useScreenBack } from "./layers/useBack";
export { settleLayers, useLayer } from "./layers/useLayer";
export { ScreenRootContext, useMeasureInWindow } from "./layers/useMeasureInWindow";
export { useWhileInSight } from "./layers/useWhileInSight";
export type { ShellSpec } from "./spec/shellTables";
export type { SpecBox, SpecText } from "./spec/specBox";
export type { ComponentSpec, VariantName, VariantOf } from "./spec/specNames";
export { boxStyle, pick, side, textStyle } from "./spec/styles";
export { type PageMetrics, useMetrics } from "./spec/useMetrics";
export { useDrawerBg, useShellSpec } from "./spec/useShellSpec";
export { useSpec } from "./spec/useSpec";
export { alpha, mix } from "./theme/colorMath";
export type { Family, Mode, Skin } from "./theme/families";
export { FAMILIES } from "./theme/families";
export { GlassFill, useGlass, useNavBarGlass } from "./theme/glass";
export { LARGE_LETTERS, useLargeLetters, useLettersWidth } from "./theme/largeLetters";
export { statusBarStyle } from "./theme/skinLooks";
export { ThemeProvider, type ThemeSettings, useThemeSettings } from "./theme/ThemeProvider";
export { buildTheme, type Theme, themeFor } from "./theme/theme";
export { useTheme } from "./theme/useTheme";
