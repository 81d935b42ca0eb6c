import {
  DarkTheme,
  DefaultTheme,
  NavigationContainer,
  type Theme as NavigationTheme,
} from "@react-navigation/native";
import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { useEffect, useState } from "react";
import { headerOptions, withSheetHeader } from "@/common/navigation/headerOptions";
import type { RouteRecord } from "@/common/navigation/routeNames";
import { SCREEN_HAS_SIGNS } from "@/common/navigation/SystemSigns";
import { viewing } from "@/common/navigation/viewing";
import { ErrorBoundary } from "@/common/views/ErrorBoundary";
import { BRAND } from "@/config/brand";
import {
  LayerOverlays,
  layerRegistry,
  Screen,
  settleLayers,
  statusBarStyle,
  type Theme,
  useTheme,
  withLayerOverlays,
} from "@/design";
import { useT } from "@/i18n/useT";
import { appState } from "@/services/platform/device/appState";
import { useSignedIn } from "@/services/signin/useSignedIn";
import { FailureView } from "./FailureView";
import { headerParts } from "./headerParts";
import { linkingOptions } from "./linkingOptions";
import { rootNavigation } from "./rootNavigation";
import { sheets } from "./sheets";
import { type StackProps, screenComponent, screenLayout, screenOptions } from "./stackScreen";

const Stack = createNativeStackNavigator();

type Props = { routes: readonly RouteRecord[] };

/** While nobody is signed in there is no such route, and the stack begins with its first. */
const AT_HOME = { routes: [{ name: "Home" }] };

/**
 * The app's navigator, in an error boundary for what renders outside of the screens' own: headers,
 * options and overlays. After a failure it starts at home, since the address or link that it was
 * started with may be what made it fail. A sign-out tries it again too: it brings other screens, and
 * Retry may be waiting for a call that ended with its user.
 */
export function RootNavigator({ routes }: Props) {
  const [hasFailed, setHasFailed] = useState(false);
  const signedIn = useSignedIn();
  const fallback = (retry: () => void) => (
    <Screen scroll={false}>
      <FailureView
        onRetry={() => {
          setHasFailed(true);
          retry();
        }}
      />
    </Screen>
  );
  return (
    <ErrorBoundary where="navigator" resetKey={signedIn} fallback={fallback}>
      <RootStack routes={routes} startAtHome={hasFailed} />
    </ErrorBoundary>
  );
}

/** Every screen in one stack, which begins with the first one that the sign-in state allows. */
function RootStack({ routes, startAtHome }: Props & { startAtHome: boolean }) {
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
        initialState={startAtHome ? AT_HOME : undefined}
        theme={navigationTheme(theme)}
        documentTitle={{
          formatter: (options) => (options?.title ? `${options.title} · ${product}` : product),
        }}
        onReady={reportState}
        onStateChange={reportState}
      >
        <Stack.Navigator
          screenOptions={{
            ...headerParts.options,
            ...headerOptions(theme),
            orientation: "portrait_up",
            // "auto" may follow the phone's theme and not the app's.
            ...(SCREEN_HAS_SIGNS && { statusBarStyle: statusBarStyle(theme) }),
          }}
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
  const own = withSheetHeader(theme, screenOptions(record, props));
  const options =
    !own.presentation && liesAboveModal(props) ? { ...sheets.aboveModal, ...own } : own;
  layerRegistry.notePresentation(props.route.key, options.presentation);
  return sheets.present(options, theme);
}

/** In this order: overlays that move to another layer read what is being viewed. */
function reportState() {
  const state = rootNavigation.getRootState();
  viewing.setViewingState(state);
  if (state) layerRegistry.setLayerState(state);
  settleLayers();
}

function liesAboveModal({ navigation, route }: StackProps): boolean {
  const keys = navigation.getState().routes.map(({ key }) => key);
  // A route that is still to come lies nowhere yet.
  const beneath = keys.slice(0, Math.max(0, keys.indexOf(route.key)));
  return beneath.some(layerRegistry.isPresented);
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
