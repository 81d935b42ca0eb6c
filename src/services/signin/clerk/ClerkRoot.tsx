import { lazy, type ReactNode, Suspense, useContext, useEffect } from "react";
import { config } from "@/config/config";
import type { MobileAuth } from "../mobileAuth";
import { useLoginRoute } from "../useLoginRoute";
import { ClerkContext } from "./ClerkContext";

/** Loaded on sites that need it only: no Clerk code may run on the others. */
const ClerkKitProvider = lazy(() => import("./ClerkKitProvider"));

type Props = {
  auth: MobileAuth;
  /** Shown until the kit is there and the first screen has rendered. */
  starting: ReactNode;
  children: ReactNode;
};

/** Ends the Clerk session with the sign-in that came from it. */
function SignOutBridge({ auth }: { auth: MobileAuth }) {
  const kit = useContext(ClerkContext)?.kit;
  useEffect(
    () =>
      auth.onSignOut(async () => {
        if (kit?.sessionId()) await kit.signOut();
      }),
    [auth, kit],
  );
  return null;
}

/** Provides the Clerk kit to its children, on sites that sign in through Clerk. */
export function ClerkRoot({ auth, starting, children }: Props) {
  const { method } = useLoginRoute();
  if (method !== "clerk") return children;
  return (
    <Suspense fallback={starting}>
      <ClerkKitProvider publishableKey={config.authEnv.clerkPublishableKey}>
        <SignOutBridge auth={auth} />
        {children}
      </ClerkKitProvider>
    </Suspense>
  );
}
