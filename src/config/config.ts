import { currentSite } from "./activeSite";
import { selectApnsEnvironment } from "./apnsEnvironment";
import { APP_VERSION } from "./appVersion";
import { BRAND } from "./brand";
import { buildSettings } from "./buildSettings";
import { parseMethodOverride, selectLoginRoute } from "./login";
import { initialSite, localService, type SiteInputs } from "./sites";

const { isDev, environment, apiBase } = buildSettings;

// A local run counts as "test", so its credentials never meet those of the real service.
const siteInputs: SiteInputs = localService
  ? { envName: "test", isDev }
  : { envName: environment, override: apiBase, isDev };

const beforeStart = initialSite(siteInputs);
const activeSite = () => currentSite() ?? beforeStart;
const loginMethod = localService ? "browser" : parseMethodOverride(buildSettings.loginMethod);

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
  clientVersion: `mobile/${APP_VERSION}`,
  apnsEnvironment: selectApnsEnvironment(buildSettings.apnsEnvironment, isDev),
  /** Path of a screen to open in place of the one that the system asks for. */
  startRoute: buildSettings.startRoute,
};
