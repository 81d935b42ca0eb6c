import { useEffect, useState } from "react";
import { ActivityIndicator, StyleSheet, Text, View } from "react-native";
import { ERROR_FALLBACK_MSG } from "@/core/api/errorTexts";
import { Alert, ThemeProvider, ToastHost, useTheme } from "@/design";
import { deviceLocale } from "@/i18n/deviceLocale";
import { setLocale } from "@/i18n/locale";
import { useT } from "@/i18n/useT";
import { mendInterruption } from "@/services/remembered/browserErrand";
import { SignedInServices } from "@/services/SignedInServices";
import { ClerkRoot } from "@/services/signin/clerk/ClerkRoot";
import { type Startup, startServices } from "@/services/startServices";
import { ServicesProvider } from "@/services/useServices";
import { RootNavigator } from "@/shell/navigation/RootNavigator";
import { NoticeHost } from "@/shell/notifications/host/NoticeHost";
import { routes } from "./routes";
import { SafeArea } from "./SafeArea";
import { ThemedSystem } from "./ThemedSystem";

setLocale(deviceLocale());

type Failure = { error: unknown };

export function App() {
  const [startup, setStartup] = useState<Startup>();
  const [failure, setFailure] = useState<Failure>();
  useEffect(() => {
    startServices().then(setStartup, (error: unknown) => setFailure({ error }));
  }, []);
  useEffect(() => {
    if (startup) mendInterruption(startup.services).catch(() => {});
  }, [startup]);
  if (!startup) return <Starting failure={failure} />;
  const { services, theme } = startup;
  return (
    <SafeArea>
      <ServicesProvider value={services}>
        <ClerkRoot auth={services.platform.auth} starting={<Starting />}>
          <ThemeProvider initial={theme}>
            <SignedInServices>
              <RootNavigator routes={routes} />
            </SignedInServices>
            <NoticeHost />
            <ToastHost />
            <ThemedSystem />
          </ThemeProvider>
        </ClerkRoot>
      </ServicesProvider>
    </SafeArea>
  );
}

function Starting({ failure }: { failure?: Failure }) {
  const { errText, zhEn } = useT();
  const { color } = useTheme();
  const words = failure ? errText(failure.error) || zhEn(ERROR_FALLBACK_MSG) : null;
  return (
    <View style={[styles.starting, { backgroundColor: color.canvas }]}>
      {words ? (
        <Alert says={words}>
          <Text style={[styles.failure, { color: color.textPrimary }]}>{words}</Text>
        </Alert>
      ) : (
        <ActivityIndicator color={color.textTertiary} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  starting: { flex: 1, alignItems: "center", justifyContent: "center", padding: 24 },
  failure: { fontSize: 16, textAlign: "center" },
});
