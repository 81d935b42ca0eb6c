import { StyleSheet, Text, View } from "react-native";
import {
  boxStyle,
  Command,
  GIVES_WAY,
  Icon,
  type IconName,
  Pressable,
  pick,
  rippleOf,
  SplitLine,
  textStyle,
  touchSlop,
  useSpec,
  useTheme,
} from "@/design";

export type ResultPillProps = {
  icon?: IconName;
  label: string;
  detail?: string;
  detailIsCommand?: boolean;
  /** It went the way that the user wanted. */
  ok?: boolean;
  action?: { label: string; onPress: () => void };
};

/** What became of something that waited for the user: one line, or two under large letters. */
export function ResultPill({ icon, label, detail, ok, action, ...props }: ResultPillProps) {
  const theme = useTheme();
  const { color } = theme;
  const { root, parts } = pick(useSpec("run-result"), ok ? "ok" : "default");
  const tint = { color: ok ? color.successText : color.textSecondary };
  return (
    <View style={styles.line}>
      <View
        style={[
          styles.pill,
          boxStyle(root, theme, { margin: true }),
          { maxWidth: root.maxWidth, backgroundColor: ok ? color.successBg : color.fill },
        ]}
      >
        {icon ? <Icon name={icon} size={parts.icon?.icon?.size} color={tint.color} /> : null}
        <SplitLine
          near
          start={
            <Text numberOfLines={1} style={[textStyle(parts.label?.text, theme), tint]}>
              {label}
            </Text>
          }
        >
          {detail ? (
            <Text
              numberOfLines={1}
              style={[
                GIVES_WAY,
                textStyle(parts.detail?.text, theme),
                { opacity: parts.detail?.opacity },
                tint,
              ]}
            >
              {props.detailIsCommand ? <Command>{detail}</Command> : detail}
            </Text>
          ) : null}
          {action ? (
            <Pressable
              role="button"
              onPress={action.onPress}
              ripple={rippleOf(theme)}
              hitSlop={touchSlop(theme, { h: parts.label?.text?.lineHeight })}
              style={styles.action}
            >
              <Text
                style={[
                  textStyle(parts.label?.text, theme),
                  { color: color.textHeading, fontWeight: "500" },
                ]}
              >
                {action.label}
              </Text>
            </Pressable>
          ) : null}
        </SplitLine>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  // In a browser only what stands in a row shrinks to the room that there is.
  line: { flexDirection: "row" },
  pill: { flexDirection: "row", alignItems: "center", flexShrink: 1 },
  action: { marginLeft: "auto" },
});
