import type { ScreenProps } from "@/common/navigation/routeNames";
import { useLoginRoute } from "@/services/signin/useLoginRoute";
import { BrowserLogin } from "./BrowserLogin";
import { ClerkLogin } from "./ClerkLogin";

/** The only screen while nobody is signed in; the navigator removes it at the sign-in. */
export function LoginScreen({ route }: ScreenProps<"Login">) {
  const login = useLoginRoute();
  return login.method === "clerk" ? (
    <ClerkLogin params={route.params} />
  ) : (
    <BrowserLogin authorizeBase={login.authorizeBase} />
  );
}
