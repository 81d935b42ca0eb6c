import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { Button, Icon, type IconName, pick, useMetrics, useSpec, useTheme } from "@/design";

type DangerActionProps = {
  title: string;
  onPress: () => void;
  disabled?: boolean;
  icon?: IconName;
};

/** What can't be undone, apart from the page's groups and after them. */
export function DangerAction({ icon, ...button }: DangerActionProps) {
  const theme = useTheme();
  const { pageX } = useMetrics();
  const { text } = pick(useSpec("button"), "danger").root;
  const color = theme.resolve(text?.color) ?? theme.color.dangerText;
  return (
    <View style={[styles.action, { paddingHorizontal: pageX }]}>
      <Button
        {...button}
        variant="danger"
        icon={icon ? <Icon name={icon} size={17} color={color} /> : undefined}
      />
    </View>
  );
}

type FinePrintProps = { children: ReactNode; mono?: boolean };

/** The last line of a page. */
export function FinePrint({ children, mono = true }: FinePrintProps) {
  const { color, fonts } = useTheme();
  const { pageX } = useMetrics();
  return (
    <Text
      style={[
        styles.print,
        { color: color.textQuaternary, paddingHorizontal: pageX },
        mono && { fontFamily: fonts.mono },
      ]}
    >
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  action: { marginTop: 26, marginBottom: 4, alignItems: "center" },
  print: { marginTop: 24, fontSize: 11, textAlign: "center" },
});
