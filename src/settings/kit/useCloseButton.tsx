import { useLayoutEffect } from "react";
import { useLatest } from "@/common/load/useLatest";
import { useNavigation } from "@/common/navigation/useNavigation";
import { Close, IconButton, useTheme } from "@/design";
import { useT } from "@/i18n/useT";

/** Puts a close button at the start of the header, where other pages have the way back. */
export function useCloseButton(onClose: () => void): void {
  const { t } = useT();
  const { color } = useTheme();
  const navigation = useNavigation();
  const latest = useLatest(onClose);
  useLayoutEffect(() => {
    const close = (
      <IconButton
        navBar
        label={t("Close")}
        onPress={() => latest.current()}
        icon={<Close color={color.textHeading} />}
      />
    );
    navigation.setOptions({ headerLeft: () => close });
  }, [navigation, latest, t, color]);
}
