import { useEffect, useState } from "react";
import { ActivityIndicator, StatusBar, StyleSheet, Text, View } from "react-native";
import { SafeAreaProvider } from "react-native-safe-area-context";
import { ToastHost } from "@/design/kit/ToastHost";
import { LayerOverlays } from "@/design/layers/LayerOverlays";
import { statusBarStyle } from "@/design/theme/skinLooks";
import { ThemeProvider } from "@/design/theme/ThemeProvider";
import { useTheme } from "@/design/theme/useTheme";
import { deviceLocale } from "@/i18n/deviceLocale";
import { setLocale } from "@/i18n/locale";
import { useT } from "@/i18n/useT";
import { ClerkRoot } from "@/services/signin/clerk/ClerkRoot";
import { useSignedIn } from "@/services/signin/useSignedIn";
import { type Startup, startServices } from "@/services/startServices";
import { ServicesProvider } from "@/services/useServices";
import { SettingsScreen } from "@/settings/SettingsScreen";
import { LoginScreen } from "@/shell/login/LoginScreen";
import { routes } from "./routes";

setLocale(deviceLocale());

/** Until there is a navigator the address alone chooses the screen; phones have none. */
const address = globalThis.location?.pathname.slice(1);
const Addressed = routes.find((route) => route.path === address)?.component;

export function App() {
  const [startup, setStartup] = useState<Startup>();
  const [failure, setFailure] = useState<unknown>();
  useEffect(() => {
    startServices().then(setStartup, setFailure);
  }, []);
  if (!startup) return <Starting failure={failure} />;
  const { services, theme } = startup;
  return (
    <SafeAreaProvider>
      <ServicesProvider value={services}>
        <ClerkRoot auth={services.platform.auth}>
          <ThemeProvider initial={theme}>
            {Addressed ? <Addressed /> : <FirstScreen />}
            <LayerOverlays layerKey={null} />
            <ToastHost />
            <ThemedStatusBar />
          </ThemeProvider>
        </ClerkRoot>
      </ServicesProvider>
    </SafeAreaProvider>
  );
}

function Starting({ failure }: { failure: unknown }) {
  const { failureText } = useT();
  const { color } = useTheme();
  return (
    <View style={[styles.starting, { backgroundColor: color.canvas }]}>
      {failure ? (
        <Text role="alert" style={[styles.failure, { color: color.textPrimary }]}>
          {failureText(failure)}
        </Text>
      ) : (
        <ActivityIndicator color={color.textTertiary} />
      )}
    </View>
  );
}

const LOGIN = { key: "Login", name: "Login", params: undefined } as const;

const FirstScreen = () => (useSignedIn() ? <SettingsScreen /> : <LoginScreen route={LOGIN} />);

const ThemedStatusBar = () => <StatusBar barStyle={`${statusBarStyle(useTheme())}-content`} />;

const styles = StyleSheet.create({
  starting: { flex: 1, alignItems: "center", justifyContent: "center", padding: 24 },
  failure: { fontSize: 16, textAlign: "center" },
});
