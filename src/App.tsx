import { useEffect, useState } from "react";
import { ActivityIndicator, StatusBar, StyleSheet, Text, View } from "react-native";
import { SafeAreaProvider } from "react-native-safe-area-context";
import { setRouteNames } from "@/common/routeNames";
import { ToastHost } from "@/design/kit/ToastHost";
import { statusBarStyle } from "@/design/theme/skinLooks";
import { ThemeProvider } from "@/design/theme/ThemeProvider";
import { useTheme } from "@/design/theme/useTheme";
import { deviceLocale } from "@/i18n/deviceLocale";
import { setLocale } from "@/i18n/locale";
import { useT } from "@/i18n/useT";
import { ClerkRoot } from "@/services/signin/clerk/ClerkRoot";
import { type Startup, startServices } from "@/services/startServices";
import { ServicesProvider } from "@/services/useServices";
import { RootNavigator } from "@/shell/navigation/RootNavigator";
import { routes } from "./routes";

setLocale(deviceLocale());
setRouteNames(routes.map((route) => route.name));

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
            <RootNavigator routes={routes} />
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

const ThemedStatusBar = () => <StatusBar barStyle={`${statusBarStyle(useTheme())}-content`} />;

const styles = StyleSheet.create({
  starting: { flex: 1, alignItems: "center", justifyContent: "center", padding: 24 },
  failure: { fontSize: 16, textAlign: "center" },
});
