import { useLayoutEffect } from "react";
import { headerOptions } from "@/common/navigation/headerOptions";
import { useNavigation } from "@/common/navigation/useNavigation";
import { useTheme } from "@/design";

/** Gives the header of the calling page the look of the settings. */
export function useModalHeader(): void {
  const theme = useTheme();
  const navigation = useNavigation();
  useLayoutEffect(() => {
    navigation.setOptions(headerOptions(theme, "modal"));
  }, [navigation, theme]);
}
