import type { ReactNode } from "react";
import { ClerkContext } from "./ClerkContext";
import { createFakeClerkKit } from "./fakeClerkKit";

/** Long enough for the busy states to be seen. */
const PAUSE_MS = 400;

const kit = createFakeClerkKit(() => new Promise((resolve) => setTimeout(resolve, PAUSE_MS)));
const atHand = { kit, loaded: true, failed: false, apple: false };

type Props = { publishableKey: string; children: ReactNode };

/** In a browser the app only ever meets the local service, so no real Clerk is needed or bundled. */
export default function ClerkKitProvider({ children }: Props) {
  return <ClerkContext value={atHand}>{children}</ClerkContext>;
}
