import { useLayoutEffect } from "react";
import { useTheme } from "@/design";
import { headerOptions } from "./headerOptions";
import { useNavigation } from "./useNavigation";

/** Gives the calling page a header that goes over into its groups of rows, as in the settings. */
export function useModalHeader(): void {
  const theme = useTheme();
  const navigation = useNavigation();
  useLayoutEffect(() => {
    navigation.setOptions(headerOptions(theme, "modal"));
  }, [navigation, theme]);
}
