import { ClerkProvider, useSSO, useUser } from "@clerk/expo";
import { tokenCache } from "@clerk/expo/token-cache";
import { type ReactNode, useLayoutEffect, useRef, useState } from "react";
import { ClerkContext } from "./ClerkContext";
import { createPhoneClerkKit } from "./phoneClerkKit";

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

function KitSource({ children }: { children: ReactNode }) {
  const { startSSOFlow } = useSSO();
  const { isLoaded, user } = useUser();
  // The hook gives a new function with every change of the kit, and only the last one works.
  const latest = useRef(startSSOFlow);
  useLayoutEffect(() => {
    latest.current = startSSOFlow;
  });
  const [kit] = useState(() => createPhoneClerkKit((params) => latest.current(params)));
  return (
    <ClerkContext value={{ kit, loaded: isLoaded, apple: hasAppleAccount(user) }}>
      {children}
    </ClerkContext>
  );
}

type Props = { publishableKey: string; children: ReactNode };

export default function ClerkKitProvider({ publishableKey, children }: Props) {
  return (
    <ClerkProvider publishableKey={publishableKey} tokenCache={tokenCache}>
      <KitSource>{children}</KitSource>
    </ClerkProvider>
  );
}
