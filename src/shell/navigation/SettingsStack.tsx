import { StackActions } from "@react-navigation/native";
import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { useEffect } from "react";
import { headerOptions } from "@/common/navigation/headerOptions";
import type { RouteRecord, ScreenProps } from "@/common/navigation/routeNames";
import { useNavigation } from "@/common/navigation/useNavigation";
import { useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { headerParts } from "./headerParts";
import { settingsStackResetTarget } from "./settingsRoutes";
import { screenComponent, screenLayout, screenOptions } from "./stackScreen";

const Stack = createNativeStackNavigator();

type Props = ScreenProps<"Settings"> & { pages: readonly RouteRecord[] };

/** The screen of the route "Settings": a stack of its own, which begins with the first of `pages`. */
export function SettingsStack({ route: { key, params }, pages }: Props) {
  // As in the root's stack: every render has to call the functions that give the titles.
  "use no memo";
  const theme = useTheme();
  // Renders again when the language changes.
  useT();
  const navigation = useNavigation();
  useEffect(() => {
    const own = navigation.getState().routes.find((each) => each.key === key);
    const target = settingsStackResetTarget(params, own?.state);
    if (target) navigation.dispatch({ ...StackActions.popToTop(), target });
  }, [navigation, key, params]);

  return (
    <Stack.Navigator
      screenOptions={{ ...headerParts.options, ...headerOptions(theme) }}
      screenLayout={screenLayout}
    >
      {pages.map((page) => (
        <Stack.Screen
          key={page.name}
          name={page.name}
          getComponent={() => screenComponent(page)}
          options={(props) => screenOptions(page, props)}
        />
      ))}
    </Stack.Navigator>
  );
}
