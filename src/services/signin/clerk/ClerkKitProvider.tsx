import { ClerkProvider, useClerk, useSSO, useUser } from "@clerk/expo";
import { tokenCache } from "@clerk/expo/token-cache";
import { type ReactNode, useLayoutEffect, useState } from "react";
import { secureStore } from "../../platform/storage/secureStore";
import { ClerkContext } from "./ClerkContext";
import { createPhoneClerkKit, type StartSso } from "./phoneClerkKit";

type User = {
  externalAccounts?: readonly {
    provider: string;
    verification?: { strategy?: string | null } | null;
  }[];
};

function hasAppleAccount(user: User | null | undefined): boolean {
  return (user?.externalAccounts ?? []).some(
    ({ provider, verification }) =>
      ["apple", "oauth_apple"].includes(provider) || verification?.strategy === "oauth_apple",
  );
}

/** `useSSO` returns a new function whenever Clerk's state changes, and only the last one works. */
function kitWithLatestSso(first: StartSso) {
  let latest = first;
  return {
    kit: createPhoneClerkKit((params) => latest(params)),
    setStartSso(next: StartSso) {
      latest = next;
    },
  };
}

function KitSource({ children }: { children: ReactNode }) {
  const { startSSOFlow } = useSSO();
  const { user } = useUser();
  // After a sign-out that didn't reach Clerk, `useUser` would say for good that nothing has loaded.
  const { loaded, status } = useClerk();
  const [{ kit, setStartSso }] = useState(() => kitWithLatestSso(startSSOFlow));
  useLayoutEffect(() => setStartSso(startSSOFlow), [setStartSso, startSSOFlow]);
  return (
    <ClerkContext value={{ kit, loaded, failed: status === "error", apple: hasAppleAccount(user) }}>
      {children}
    </ClerkContext>
  );
}

/** The kit would let a backup take its session to another iPhone. */
const clerkTokens = tokenCache && { ...tokenCache, saveToken: secureStore.set };

type Props = { publishableKey: string; children: ReactNode };

export default function ClerkKitProvider({ publishableKey, children }: Props) {
  return (
    <ClerkProvider publishableKey={publishableKey} tokenCache={clerkTokens}>
      <KitSource>{children}</KitSource>
    </ClerkProvider>
  );
}
