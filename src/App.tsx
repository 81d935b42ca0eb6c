import { useEffect, useState } from "react";
import { SafeAreaProvider } from "react-native-safe-area-context";
import { setCurrentSite } from "@/config/activeSite";
import { config } from "@/config/config";
import type { ActiveSite } from "@/config/sites";
import { ThemeProvider } from "@/design/theme/ThemeProvider";
import { deviceLocale } from "@/i18n/deviceLocale";
import { setLocale } from "@/i18n/locale";
import { resolveAppSite } from "@/services/platform/appSite";
import { localHints } from "@/services/platform/deviceHints";
import { openStorage } from "@/services/platform/storage";
import { FirstPage } from "./FirstPage";

setLocale(deviceLocale());

async function start(): Promise<ActiveSite> {
  const storage = await openStorage();
  const site = await resolveAppSite(config.siteInputs, { storage, hints: localHints() });
  setCurrentSite(site);
  return site;
}

export function App() {
  const [site, setSite] = useState<ActiveSite>();
  const [failure, setFailure] = useState<unknown>();
  useEffect(() => {
    start().then(setSite, setFailure);
  }, []);
  return (
    <SafeAreaProvider>
      <ThemeProvider>
        <FirstPage site={site} failure={failure} />
      </ThemeProvider>
    </SafeAreaProvider>
  );
}
