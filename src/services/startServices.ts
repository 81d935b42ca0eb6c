import { setCurrentSite } from "@/config/activeSite";
import { API_BASE_SETTING } from "@/config/buildSettings";
import { config } from "@/config/config";
import { missingSettings } from "@/config/missingSettings";
import type { ActiveSite } from "@/config/sites";
import { ZhEnError } from "@/core/api/errors";
import { madeOnce } from "@/core/madeOnce";
import type { KvStorage } from "@/core/ports";
import type { ThemeSettings } from "@/design/theme/ThemeProvider";
import { deviceLocale } from "@/i18n/deviceLocale";
import { setLocale } from "@/i18n/locale";
import { createServices } from "./createServices";
import { appState } from "./platform/device/appState";
import { passOnFirstLink } from "./platform/device/linkSource";
import { network } from "./platform/device/network";
import { createMobilePlatform } from "./platform/mobilePlatform";
import { bindRealtimeLifecycle } from "./platform/realtimeLifecycle";
import { createMobileRuntime } from "./platform/runtime";
import { resolveAppSite } from "./platform/site/appSite";
import { checkHost } from "./platform/site/checkHost";
import { localHints } from "./platform/site/deviceHints";
import { openStorage } from "./platform/storage/storage";
import { loadStartupAppearance } from "./remembered/appearance";
import type { Services } from "./services";
import { devToken } from "./signin/devToken";

export type Startup = { services: Services; theme: Partial<ThemeSettings> };

/** What must be known before any service is built. */
type StartupResult = { storage: KvStorage; site: ActiveSite };

/**
 * Prepares what the first screen needs, and waits for nothing else. Android may end the app's window and
 * open another in the same process, as when its language or the size of its letters changes: that one gets
 * the same services, and the language and the look that hold now.
 */
export async function startServices(): Promise<Startup> {
  passOnFirstLink().catch(() => {});
  const { storage } = await prepareStartup();
  const { locale, theme } = await loadStartupAppearance(storage);
  setLocale(locale ?? deviceLocale());
  return { services: await buildServices(), theme };
}

/** Opens the store and finds the site that this run talks to. */
const prepareStartup = madeOnce(async (): Promise<StartupResult> => {
  const storage = await openStorage();
  const site = await resolveAppSite(config.siteInputs, { storage, hints: localHints() });
  setCurrentSite(site);
  return { storage, site };
});

const buildServices = madeOnce(async (): Promise<Services> => {
  const { storage, site } = await prepareStartup();
  const { apiBase, authEnv } = site;
  if (!apiBase) {
    throw new ZhEnError({
      zh: `未配置工作台地址（${API_BASE_SETTING}）`,
      en: `No service address is set (${API_BASE_SETTING})`,
    });
  }
  const missing = config.devToken ? [] : missingSettings(site, config.loginRoute);
  if (missing.length > 0) {
    throw new ZhEnError({
      zh: `未配置登录（${missing.join("、")}）`,
      en: `Signing in isn’t set up (${missing.join(", ")})`,
    });
  }
  const runtime = createMobileRuntime();
  const platform = await createMobilePlatform({ storage, authEnv, runtime });
  const services = createServices({
    platform,
    runtime,
    apiBase,
    clientVersion: config.clientVersion,
    checkHost: checkHost(apiBase, (url, init) => fetch(url, init), runtime.scheduler),
  });
  bindRealtimeLifecycle(services.realtime, { appState, network, scheduler: runtime.scheduler });
  const { autoLogin, devToken: token } = config;
  if (autoLogin && token && platform.auth.peek()?.access_token !== token) {
    await platform.auth.signInWithToken(devToken(token));
  }
  return services;
});
