import { StackActions } from "@react-navigation/native";
import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { type ComponentType, useEffect } from "react";
import { headerOptions } from "@/common/navigation/headerOptions";
import type { RouteRecord, ScreenProps } from "@/common/navigation/routeNames";
import { useNavigation } from "@/common/navigation/useNavigation";
import { useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { headerParts } from "./headerParts";
import { screenLayout } from "./screenLayout";
import { SETTINGS_HOME, settingsStackResetTarget } from "./settingsRoutes";
import { screenComponent, screenOptions } from "./stackScreen";

/** The screen of the route "Settings": a stack of its own, from its first page on. */
export function settingsStack(Home: ComponentType, pages: readonly RouteRecord[]) {
  const Stack = createNativeStackNavigator();

  return function SettingsStack({ route }: ScreenProps<"Settings">) {
    // As in the root's stack: titles follow the language only when they are asked anew.
    "use no memo";
    const theme = useTheme();
    const { t } = useT();
    const navigation = useNavigation();
    const { key, params } = route;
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
        <Stack.Screen name={SETTINGS_HOME} component={Home} options={{ title: t("Settings") }} />
        {pages.map((page) => (
          <Stack.Screen
            key={page.name}
            name={page.name}
            component={screenComponent(page)}
            options={(props) => screenOptions(page, props)}
          />
        ))}
      </Stack.Navigator>
    );
  };
}
