import type { ReactElement } from "react";
import { StyleSheet, View } from "react-native";
import { BackArrow, Icon, IconButton, type IconName, Input, useMetrics, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import type { PreviewState } from "./previewBrowser";

type Props = {
  state: PreviewState;
  /** There is a page whose history can be walked. */
  canMove: boolean;
  onBack: () => void;
  onForward: () => void;
  onText: (text: string) => void;
  onTextFocus: () => void;
  onTextBlur: () => void;
  onSubmit: () => void;
  onReload: () => void;
  onOpenExternal: () => void;
};

export function PreviewToolBar({ state, canMove, onText, onSubmit, ...on }: Props) {
  const { t } = useT();
  const { color } = useTheme();
  const { pageX } = useMetrics();
  const { target, phase, text } = state;
  const nothingToReload = target === undefined || phase === "block" || phase === "noproject";
  return (
    <View style={[styles.bar, { paddingHorizontal: pageX - 12 }]}>
      <ToolButton
        icon={<BackArrow size={20} color={color.textPrimary} />}
        label={t("Back")}
        disabled={!(canMove && state.canGoBack)}
        onPress={on.onBack}
      />
      <ToolButton
        icon="fwd"
        label={t("Forward")}
        disabled={!(canMove && state.canGoForward)}
        onPress={on.onForward}
      />
      <View style={[styles.field, { backgroundColor: color.fillHover }]}>
        <Input
          aria-label={t("Address")}
          placeholder={t("Address or port")}
          value={text}
          onChangeText={onText}
          onFocus={on.onTextFocus}
          onBlur={on.onTextBlur}
          onSubmitEditing={onSubmit}
          inputMode="url"
          autoCapitalize="none"
          autoCorrect={false}
          selectTextOnFocus
          enterKeyHint="go"
          style={[styles.address, { color: color.textPrimary }]}
        />
      </View>
      <ToolButton
        icon="refresh"
        label={t("Reload")}
        disabled={nothingToReload}
        onPress={on.onReload}
      />
      <ToolButton
        icon="openExt"
        label={t("Open in browser")}
        disabled={target === undefined}
        onPress={on.onOpenExternal}
      />
    </View>
  );
}

type ToolButtonProps = {
  icon: IconName | ReactElement;
  label: string;
  disabled: boolean;
  onPress: () => void;
};

function ToolButton({ icon, disabled, ...props }: ToolButtonProps) {
  const { color } = useTheme();
  return (
    <View style={disabled && styles.disabled}>
      <IconButton
        {...props}
        disabled={disabled}
        icon={
          typeof icon === "string" ? <Icon name={icon} size={20} color={color.textPrimary} /> : icon
        }
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: "row", alignItems: "center", paddingVertical: 8 },
  field: { flex: 1, height: 40, borderRadius: 20, paddingHorizontal: 16, marginHorizontal: 4 },
  address: { flex: 1, fontSize: 14 },
  disabled: { opacity: 0.35 },
});
