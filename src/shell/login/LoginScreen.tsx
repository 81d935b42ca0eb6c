import type { ScreenProps } from "@/common/navigation/routeNames";
import { useLoginRoute } from "@/services/signin/useLoginRoute";
import { BrowserLogin } from "./BrowserLogin";
import { ClerkLogin } from "./ClerkLogin";

/** All that somebody sees who isn't signed in. Signing in takes it away. */
export function LoginScreen({ route }: ScreenProps<"Login">) {
  const login = useLoginRoute();
  return login.method === "clerk" ? (
    <ClerkLogin params={route.params} />
  ) : (
    <BrowserLogin authorizeBase={login.authorizeBase} />
  );
}
