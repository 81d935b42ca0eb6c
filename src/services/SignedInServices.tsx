import { Fragment, type PropsWithChildren, useState, useSyncExternalStore } from "react";
import { useSignedIn } from "./signin/useSignedIn";
import { ServicesProvider, useServices } from "./useServices";

/**
 * Gives the screens the signed-in user's services: what they ask of the service ends with the
 * sign-out. For a user who takes over without one, from another window, they begin anew.
 */
export function SignedInServices({ children }: PropsWithChildren) {
  const { scope } = useServices();
  const services = useSyncExternalStore(scope.subscribe, scope.services, scope.services);
  const signedIn = useSignedIn();
  const [shown, setShown] = useState({ services, signedIn, takeovers: 0 });
  if (shown.services !== services || shown.signedIn !== signedIn) {
    const takeovers = shown.takeovers + (shown.signedIn && signedIn ? 1 : 0);
    setShown({ services, signedIn, takeovers });
  }
  return (
    <ServicesProvider value={services}>
      <Fragment key={shown.takeovers}>{children}</Fragment>
    </ServicesProvider>
  );
}
