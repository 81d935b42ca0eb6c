import {
  DarkTheme,
  DefaultTheme,
  getActionFromState,
  type LinkingOptions,
  NavigationContainer,
  type Theme as NavigationTheme,
} from "@react-navigation/native";
import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { useEffect, useState } from "react";
import { headerOptions, withSheetHeader } from "@/common/navigation/headerOptions";
import type { RouteParams, RouteRecord } from "@/common/navigation/routeNames";
import { BRAND } from "@/config/brand";
import { config } from "@/config/config";
import { LayerOverlays, layerRegistry, type Theme, useTheme, withLayerOverlays } from "@/design";
import { useT } from "@/i18n/useT";
import { appState } from "@/services/platform/device/appState";
import { useSignedIn } from "@/services/signin/useSignedIn";
import { addressOf } from "./addressOf";
import { headerParts } from "./headerParts";
import { createLinking, popToExistingHome } from "./linking";
import { linkSource } from "./linkSource";
import { rootNavigation } from "./rootNavigation";
import { screenLayout } from "./screenLayout";
import { sheets } from "./sheets";
import { type StackProps, screenComponent, screenOptions } from "./stackScreen";
import { viewing } from "./viewing";

const Stack = createNativeStackNavigator();

/** Every screen in one stack, which begins with the first one that the sign-in state allows. */
export function RootNavigator({ routes }: { routes: readonly RouteRecord[] }) {
  // Titles come from functions that read the language: every render has to call them again.
  "use no memo";
  const theme = useTheme();
  const { zhEn } = useT();
  const signedIn = useSignedIn();
  const [linking] = useState(() => linkingOptions(routes));
  useEffect(() => {
    viewing.setAppActive(appState.current() !== "background");
    return appState.onChange((state) => viewing.setAppActive(state !== "background"));
  }, []);

  const product = zhEn(BRAND.productName);
  return (
    <>
      <NavigationContainer
        ref={rootNavigation}
        linking={linking}
        theme={navigationTheme(theme)}
        documentTitle={{
          formatter: (options) => (options?.title ? `${options.title} · ${product}` : product),
        }}
        onReady={reportState}
        onStateChange={reportState}
      >
        <Stack.Navigator
          screenOptions={{ ...headerParts.options, ...headerOptions(theme) }}
          screenLayout={screenLayout}
        >
          {routes
            .filter((route) => Boolean(route.signedOut) !== signedIn)
            .map((route) => (
              <Stack.Screen
                key={route.name}
                name={route.name}
                getComponent={() => withLayerOverlays(screenComponent(route))}
                options={(props) => presentedOptions(route, props, theme)}
              />
            ))}
        </Stack.Navigator>
      </NavigationContainer>
      <LayerOverlays layerKey={null} />
    </>
  );
}

function presentedOptions(record: RouteRecord, props: StackProps, theme: Theme) {
  const options = withSheetHeader(theme, screenOptions(record, props));
  layerRegistry.notePresentation(props.route.key, options.presentation);
  return sheets.present(options);
}

/** Who looks at what must be known before anything moves to another layer because of it. */
function reportState() {
  const state = rootNavigation.getRootState();
  viewing.setViewingState(state);
  if (state) layerRegistry.setLayerState(state);
}

function navigationTheme({ dark, color }: Theme): NavigationTheme {
  const base = dark ? DarkTheme : DefaultTheme;
  const { accent, canvas, surface, text, border } = color;
  const colors = { primary: accent, background: canvas, card: surface, text, border };
  return {
    dark,
    fonts: headerParts.fonts ?? base.fonts,
    colors: { ...base.colors, ...colors },
  };
}

function linkingOptions(routes: readonly RouteRecord[]): LinkingOptions<RouteParams> {
  const linking = createLinking(routes, linkSource, config.startRoute);
  return {
    ...linking,
    getPathFromState: (state) => addressOf(state, linking.config.screens),
    getActionFromState: (...args) => popToExistingHome(getActionFromState(...args), "Home"),
  };
}
