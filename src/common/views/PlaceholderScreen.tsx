import { Placeholder, Screen } from "@/design";
import type { ScreenProps } from "../navigation/routeNames";

/** Stands in for a screen that is still to come, so that developers can walk through the app. */
export function PlaceholderScreen({ route }: ScreenProps<"Placeholder">) {
  return (
    <Screen>
      <Placeholder {...route.params} />
    </Screen>
  );
}
