/** An app that may sign people in, and the one address to which the gateway returns them. */
export type LoginClient = {
  platform: string;
  returnsTo(address: string): boolean;
};

const LOOPBACK = new Set(["localhost", "127.0.0.1", "[::1]"]);

export function isLoopback(address: string): boolean {
  const url = URL.canParse(address) ? new URL(address) : undefined;
  return url !== undefined && /^https?:$/.test(url.protocol) && LOOPBACK.has(url.hostname);
}

const phone = (platform: string, redirect: string): LoginClient => ({
  platform,
  returnsTo: (address) => address === redirect,
});

export const loginClients: ReadonlyMap<string, LoginClient> = new Map([
  ["corvane-android", phone("android", "com.corvane.cloud.android:/desktop/callback")],
  ["corvane-ios", phone("ios", "com.corvane.cloud.ios:/desktop/callback")],
  [
    "corvane-web",
    {
      platform: "web",
      // The app in a browser returns to wherever it is served from on this machine.
      returnsTo: (address) =>
        isLoopback(address) && address === `${new URL(address).origin}/desktop/callback`,
    },
  ],
]);
