import { currentSite } from "./activeSite";
import { selectApnsEnvironment } from "./apnsEnvironment";
import { APP_VERSION } from "./appVersion";
import { BRAND } from "./brand";
import { buildSettings, MOCK_BASE } from "./buildSettings";
import { parseMethodOverride, selectLoginRoute } from "./login";
import { initialSite, type SiteInputs } from "./sites";

const { isDev, localService, environment, apiBase, devToken, autoLogin, startRoute } =
  buildSettings;

// A local run counts as "test", so its credentials never meet those of the real service.
const siteInputs: SiteInputs = localService
  ? { envName: "test", isDev, mockBase: localService }
  : { envName: environment, override: apiBase, isDev, mockBase: MOCK_BASE };

const beforeStart = initialSite(siteInputs);
const activeSite = () => currentSite() ?? beforeStart;
const loginMethod =
  parseMethodOverride(buildSettings.loginMethod) ?? (localService ? "browser" : undefined);

/** What the app knows before it runs. The fields of the site follow the one that start-up chose. */
export const config = {
  siteInputs,
  get authEnv() {
    return activeSite().authEnv;
  },
  get loginRoute() {
    return selectLoginRoute(BRAND, activeSite().site, loginMethod);
  },
  get apiBase() {
    return activeSite().apiBase;
  },
  /** An access token to develop with, in place of a sign-in. */
  devToken,
  clientVersion: `mobile/${APP_VERSION}`,
  /** Whether start-up signs in with `devToken`. */
  autoLogin,
  apnsEnvironment: selectApnsEnvironment(buildSettings.apnsEnvironment, isDev),
  /** Path of a screen to open in place of the one that the system asks for. */
  startRoute,
};
