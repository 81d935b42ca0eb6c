import type { ReactElement } from "react";
import { ActivityIndicator, StyleSheet, View } from "react-native";
import { useT } from "@/i18n/useT";
import { Icon } from "../../icons/Icon";
import type { IconName } from "../../icons/iconSets";
import { boxStyle, pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { STATE_ICON } from "../../theme/skinLooks";
import { useTheme } from "../../theme/useTheme";
import { Button } from "../buttons/Button";
import { BalancedText } from "../page/BalancedText";

export type StateViewProps = {
  state: "loading" | "empty" | "error";
  title?: string;
  /** The text of an empty page. Without it a general one is shown. */
  empty?: string;
  /** What went wrong, as a text for people. */
  error?: string;
  onRetry?: () => void;
  /** `true` draws the state's default icon. */
  icon?: true | IconName | ReactElement;
};

/** Shown in place of a page or section that is loading, empty or has failed. */
export function StateView({ state, title, empty, error, onRetry, icon }: StateViewProps) {
  const theme = useTheme();
  const { t } = useT();
  const { color } = theme;
  const failed = state === "error";
  const { root, parts } = pick(useSpec("state-view"), failed ? "error" : "empty", "empty");
  const box = [styles.column, boxStyle(root, theme)];
  if (state === "loading") {
    return (
      <View style={box}>
        <ActivityIndicator accessibilityLabel={t("In progress")} color={color.textTertiary} />
      </View>
    );
  }
  const own = STATE_ICON[state];
  const name = icon === true ? own.name : icon;
  return (
    <View style={box}>
      {typeof name === "string" ? (
        <Icon name={name} size={own.size} color={color.textTertiary} />
      ) : (
        name
      )}
      {title ? (
        <BalancedText style={[styles.text, textStyle(parts.title?.text, theme)]}>
          {title}
        </BalancedText>
      ) : null}
      <BalancedText
        style={[
          styles.text,
          textStyle(parts.body?.text, theme),
          failed && !title && { color: color.dangerText },
        ]}
      >
        {failed ? error || t("Failed to load") : (empty ?? t("Nothing here yet"))}
      </BalancedText>
      {failed && onRetry ? (
        <Button
          title={t("Retry")}
          variant="secondary"
          size="small"
          onPress={onRetry}
          style={{ marginTop: theme.space(2) }}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: "center" },
  text: { textAlign: "center" },
});
