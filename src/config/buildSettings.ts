/** Set but blank is the same as not set. */
const text = (value: string | undefined) => value?.trim() || undefined;
const address = (value: string | undefined) => (value ?? "").trim().replace(/\/+$/, "");

/** Where the local edition of the service listens unless told otherwise. */
export const MOCK_BASE = "http://127.0.0.1:18787";

const isDev = process.env.NODE_ENV === "development";
const apiBase = address(process.env.EXPO_PUBLIC_API_BASE);
const primary = {
  apiBase: address(process.env.EXPO_PUBLIC_PRIMARY_API),
  gatewayBase: address(process.env.EXPO_PUBLIC_PRIMARY_GATEWAY),
  consoleBase: address(process.env.EXPO_PUBLIC_PRIMARY_CONSOLE),
};
const test = {
  apiBase: address(process.env.EXPO_PUBLIC_TEST_API),
  gatewayBase: address(process.env.EXPO_PUBLIC_TEST_GATEWAY),
  consoleBase: address(process.env.EXPO_PUBLIC_TEST_CONSOLE),
};
/** Whoever fills in the addresses of one environment means it. */
const environment =
  text(process.env.EXPO_PUBLIC_ENVIRONMENT) ??
  (primary.apiBase ? "prod" : test.apiBase ? "test" : undefined);

/**
 * What a build is given from outside; `.env.example` explains each. The bundler puts the values in
 * by name, so every name stands here in full.
 */
export const buildSettings = {
  isDev,
  /** Empty in a run against the real service. A development build that names none runs locally. */
  localService:
    address(process.env.EXPO_PUBLIC_LOCAL_SERVICE) ||
    (isDev && !environment && !apiBase ? MOCK_BASE : ""),

  environment,
  apiBase,
  loginMethod: text(process.env.EXPO_PUBLIC_LOGIN_METHOD),
  apnsEnvironment: text(process.env.EXPO_PUBLIC_APNS_ENVIRONMENT),
  startRoute: text(process.env.EXPO_PUBLIC_START_ROUTE),
  recogniser: text(process.env.EXPO_PUBLIC_RECOGNISER),
  docsBase: address(process.env.EXPO_PUBLIC_DOCS_BASE),

  // Written out, so that the bundler drops the token from every release.
  devToken:
    process.env.NODE_ENV === "development" ? text(process.env.EXPO_PUBLIC_DEV_TOKEN) : undefined,
  autoLogin: text(process.env.EXPO_PUBLIC_AUTO_LOGIN) === "true",

  primary,
  fallback: {
    apiBase: address(process.env.EXPO_PUBLIC_FALLBACK_API),
    gatewayBase: address(process.env.EXPO_PUBLIC_FALLBACK_GATEWAY),
    consoleBase: address(process.env.EXPO_PUBLIC_FALLBACK_CONSOLE),
  },
  clerkKey: text(process.env.EXPO_PUBLIC_CLERK_KEY) ?? "",

  test,
  testClerkKey: text(process.env.EXPO_PUBLIC_TEST_CLERK_KEY) ?? "",
};

/** Named to whoever starts a build that knows no address. */
export const API_BASE_SETTING = "EXPO_PUBLIC_API_BASE";
