import type { PropsWithChildren } from "react";
import { initialWindowMetrics, SafeAreaProvider } from "react-native-safe-area-context";

/** Tells the views what the system's own bars cover. */
export const SafeArea = ({ children }: PropsWithChildren) => (
  <SafeAreaProvider initialMetrics={initialWindowMetrics}>{children}</SafeAreaProvider>
);
