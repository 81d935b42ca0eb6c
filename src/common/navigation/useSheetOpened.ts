import { useEffect, useState } from "react";
import { useNavigation } from "./useNavigation";

/** Whether this screen has come up whole. What covers it, such as a picker, waits for that. */
export function useSheetOpened(): boolean {
  const navigation = useNavigation();
  const [opened, setOpened] = useState(false);
  useEffect(
    () =>
      navigation.addListener("transitionEnd", ({ data: { closing } }) => {
        if (!closing) setOpened(true);
      }),
    [navigation],
  );
  return opened;
}
