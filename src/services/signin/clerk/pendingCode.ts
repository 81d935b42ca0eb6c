import { ClerkFailure, clerkErrorCode } from "./clerkErrors";
import type { ClerkAttempt, ClerkClient, ClerkSignIn, ClerkSignUp } from "./clerkKit";

const EMAIL_CODE = { strategy: "email_code" } as const;

/** A code that was sent and that Clerk now waits for. */
export type PendingCode = {
  resend(): Promise<PendingCode>;
  /** The session that the right code makes; none when Clerk wants more than the code. */
  verify(code: string): Promise<string | null>;
};

export const sessionOf = ({ status, createdSessionId }: ClerkAttempt) =>
  status === "complete" ? createdSessionId : null;

/** A code may have been accepted, and the reply that said so got lost. Then the attempt still tells. */
async function sessionBy(
  answer: Promise<ClerkAttempt>,
  attempt: ClerkAttempt,
): Promise<string | null> {
  try {
    return sessionOf(await answer);
  } catch (error) {
    const made = await attempt.reload().then(sessionOf, () => null);
    if (!made) throw error;
    return made;
  }
}

function firstFactor(signIn: ClerkSignIn): PendingCode {
  return {
    async resend() {
      const factor = signIn.supportedFirstFactors?.find(
        ({ strategy, emailAddressId }) => strategy === EMAIL_CODE.strategy && emailAddressId,
      );
      if (!factor?.emailAddressId) throw new ClerkFailure("factor_not_found", "没有邮箱验证码方式");
      const { emailAddressId } = factor;
      return firstFactor(await signIn.prepareFirstFactor({ ...EMAIL_CODE, emailAddressId }));
    },
    verify: (code) => sessionBy(signIn.attemptFirstFactor({ ...EMAIL_CODE, code }), signIn),
  };
}

function signUpCode(signUp: ClerkSignUp): PendingCode {
  return {
    resend: async () => signUpCode(await signUp.prepareEmailAddressVerification(EMAIL_CODE)),
    verify: (code) => sessionBy(signUp.attemptEmailAddressVerification({ code }), signUp),
  };
}

/** Sends the code that Clerk wants beside a password; none when it asks for something else. */
export async function sendSecondFactor(signIn: ClerkSignIn): Promise<PendingCode | undefined> {
  const factor = signIn.supportedSecondFactors?.find(
    ({ strategy }) => strategy === EMAIL_CODE.strategy,
  );
  const asked = signIn.status === "needs_second_factor" || signIn.status === "needs_client_trust";
  if (!factor || !asked) return undefined;
  const { emailAddressId } = factor;
  const params = emailAddressId ? { ...EMAIL_CODE, emailAddressId } : EMAIL_CODE;
  const prepare = async (from: ClerkSignIn): Promise<PendingCode> => {
    const prepared = await from.prepareSecondFactor(params);
    return {
      resend: () => prepare(prepared),
      verify: (code) => sessionBy(prepared.attemptSecondFactor({ ...EMAIL_CODE, code }), prepared),
    };
  };
  return prepare(signIn);
}

/** Sends a code to sign in or up; an address that turns out to be new, or known, gets the other one. */
export async function startEmailCode(
  client: ClerkClient,
  mode: "signIn" | "signUp",
  address: string,
): Promise<PendingCode> {
  const signIn = async () =>
    firstFactor(await client.signIn.create({ ...EMAIL_CODE, identifier: address }));
  const signUp = async () => {
    const created = await client.signUp.create({ emailAddress: address, legalAccepted: true });
    return signUpCode(await created.prepareEmailAddressVerification(EMAIL_CODE));
  };
  const [first, second, turnsAt] =
    mode === "signUp"
      ? [signUp, signIn, "form_identifier_exists"]
      : [signIn, signUp, "form_identifier_not_found"];
  try {
    return await first();
  } catch (error) {
    if (clerkErrorCode(error) !== turnsAt) throw error;
    return second();
  }
}
