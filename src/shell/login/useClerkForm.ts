/*
 * Holds the typed text of the login screen and joins it to the sign-in flow. Typing clears the
 * flow's last error, and submits pass the text on and note which control began them, which
 * loginView gets as the origin. A change of the flow's step empties the code and the password but
 * keeps the email.
 */
import { useEffect, useState } from "react";
import type { RouteParams } from "@/common/navigation/routeNames";
import { CODE_LEN } from "@/services/signin/clerk/emailCode";
import type { ClerkSignInHandle } from "@/services/signin/clerk/useClerkSignIn";
import { flowMode, type LoginOrigin, loginView } from "@/services/signin/loginView";
import type { StepDirection } from "./StepIn";

export type ClerkForm = ReturnType<typeof useClerkForm>;

/** The step last rendered, and whether it came after or before the one it replaced. */
type Shown = { step: ClerkSignInHandle["step"]; dir?: StepDirection };

/** What is typed on the login screen, and what its controls do with it. */
export function useClerkForm(flow: ClerkSignInHandle, params: RouteParams["Login"]) {
  const [email, setEmail] = useState(params?.email ?? "");
  const [password, setPassword] = useState("");
  const [code, setCode] = useState("");
  const [origin, setOrigin] = useState<LoginOrigin>(null);
  const [shown, setShown] = useState<Shown>({ step: flow.step });
  // Set during render, so React renders again before it shows the new step with old text. The
  // check must stay, or this would loop. Until the first change dir is undefined, and StepIn then
  // doesn't animate.
  if (shown.step !== flow.step) {
    setShown({ step: flow.step, dir: flow.step === "code" ? "fwd" : "back" });
    setCode("");
    setPassword("");
  }

  const { setMode } = flow;
  const wanted = params?.mode;
  // Runs when the route's mode changes, not on each render, so a later toggleMode by the user
  // stands.
  useEffect(() => {
    if (wanted) setMode(flowMode(wanted));
  }, [wanted, setMode]);

  const view = loginView({ ...flow, origin });
  // The return key submits even while the button is disabled, so every submit checks this too.
  const free = !view.locked && !view.blocked;

  const typing = (keep: (text: string) => void) => (text: string) => {
    if (flow.error) flow.clearError();
    keep(text);
  };

  const verify = async (digits: string) => {
    if (!free) return;
    setOrigin("verify");
    const right = await flow.verifyEmailCode(digits);
    // A wrong code of full length is emptied for the next try; a shorter one stays to be
    // completed.
    if (!right && digits.length === CODE_LEN) setCode("");
  };

  return {
    view,
    free,
    email,
    password,
    code,
    dir: shown.dir,
    typeEmail: typing(setEmail),
    typePassword: typing(setPassword),
    typeCode: typing((digits) => {
      setCode(digits);
      // Passes the digits along, since the code state still holds the text from before this key
      // press.
      if (digits.length === CODE_LEN) void verify(digits);
    }),
    verify: () => void verify(code),
    sendCode() {
      if (free) void flow.sendEmailCode(email);
    },
    resendCode() {
      if (!free) return;
      setCode("");
      void flow.resendEmailCode();
    },
    signInWithPassword() {
      if (!free) return;
      setOrigin("password");
      void flow.signInWithPassword(email, password);
    },
    signInWith(provider: "apple" | "google" | "github") {
      if (!free) return;
      setOrigin(provider);
      void flow.signInWithProvider(provider);
    },
    retry() {
      setOrigin("retry");
      void flow.retry();
    },
    switchCredential() {
      if (!free) return;
      setPassword("");
      flow.setCredential(flow.credential === "password" ? "code" : "password");
    },
    toggleMode() {
      setPassword("");
      flow.toggleMode();
    },
  };
}
