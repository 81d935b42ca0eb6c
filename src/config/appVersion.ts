/** `app.config.ts` declares the same version to the phone builds. */
export const APP_VERSION = "0.1.13";
