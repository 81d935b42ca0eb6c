import { StyleSheet } from "react-native";
import { Button, Spinner, useTheme } from "@/design";

type CtaProps = { title: string; waiting: boolean; disabled: boolean; onPress: () => void };

/** What the page is there for, as one wide pill. */
export function Cta({ title, waiting, disabled, onPress }: CtaProps) {
  const { skin } = useTheme();
  return (
    <Button
      variant="filled"
      title={title}
      icon={waiting ? <Spinner size={16} /> : undefined}
      disabled={disabled}
      onPress={onPress}
      style={[styles.cta, skin === "android" ? styles.android : styles.ios]}
    />
  );
}

const styles = StyleSheet.create({
  cta: { minWidth: 220, alignSelf: "center" },
  android: { minHeight: 48, borderRadius: 20 },
  ios: { minHeight: 46, borderRadius: 23 },
});
