import { useLayoutEffect } from "react";
import { useNavigation } from "@/common/useNavigation";
import { useTheme } from "@/design";
import { headerOptions } from "@/shell/navigation/headerOptions";

/** Gives the header of the calling page the look of the settings. */
export function useModalHeader(): void {
  const theme = useTheme();
  const navigation = useNavigation();
  useLayoutEffect(() => {
    navigation.setOptions(headerOptions(theme, "modal"));
  }, [navigation, theme]);
}
