/** The path, on the app's scheme, by which another account's page leads back to the app. */
export const SSO_CALLBACK_PATH = "sso-callback";
