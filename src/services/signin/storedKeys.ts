import type { EnvName } from "@/config/sites";

/** Where the secure store keeps a sign-in. */
export const refreshKeyOf = (env: EnvName) => `wb.auth.gateway-refresh.${env}`;
export const userKeyOf = (env: EnvName) => `wb.auth.user.${env}`;
export const pagesKeyOf = (env: EnvName) => `wb.auth.sign-in-pages.${env}`;
export const DEV_TOKEN_KEY = "wb.auth.token";
/** Clerk's kit names its entry itself. */
export const CLERK_KEY = "__clerk_client_jwt";
