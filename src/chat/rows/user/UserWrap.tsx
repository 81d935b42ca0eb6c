import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { boxStyle, pick, useSpec, useTheme } from "@/design";

/** The user's side of the chat. */
export function UserWrap({ children }: { children: ReactNode }) {
  const theme = useTheme();
  const { root } = pick(useSpec("user-message"));
  return (
    <View
      style={[
        styles.side,
        boxStyle({ margin: root.margin }, theme, { margin: true }),
        { maxWidth: root.maxWidth },
      ]}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ side: { alignSelf: "flex-end", alignItems: "flex-end" } });
