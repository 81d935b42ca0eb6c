import { StyleSheet } from "react-native";
import { TrailingLink } from "@/common/views/rowParts";
import { useCopy } from "@/common/views/useCopy";
import { Button, Group, Row, Spinner, useTheme } from "@/design";
import { useT } from "@/i18n/useT";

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

/** A code that the person enters on the provider's page. */
export function DeviceCode({ code }: { code: string }) {
  const { t } = useT();
  const { copy } = useCopy();
  return (
    <Group label={t("Enter this code in the browser")}>
      <Row
        title={code}
        strong
        trailing={<TrailingLink title={t("Copy")} onPress={() => copy(code, t("Copied"))} />}
      />
    </Group>
  );
}

const styles = StyleSheet.create({
  cta: { minWidth: 220, alignSelf: "center" },
  android: { minHeight: 48, borderRadius: 20 },
  ios: { minHeight: 46, borderRadius: 23 },
});
