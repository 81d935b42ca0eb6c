/*
 * Ties one sign-in object to the life of a page. The object is built on the first render and keeps
 * its progress in a zustand store, whose changes render the page again. Its end or failure reaches
 * the page through callbacks looked up at the moment of the call. What the hook returns is that
 * state, the methods that drive it and the prompt the page has to draw.
 */
import { type ReactElement, useEffect, useState } from "react";
import { useStore } from "zustand";
import { useLatest } from "@/common/load/useLatest";
import type { SubscriptionLogin } from "@/core/contract/subscriptionLogin";
import { confirmAlert, usePrompt } from "@/design";
import { useServices } from "@/services/useServices";
import { useModelsChanged } from "../useModelConfig";
import { OpenSignIn } from "./openSignIn";
import { type SignInRequest, type SignInState, SubscriptionSignIn } from "./subscriptionSignIn";

type Callbacks = {
  onDone: (login: SubscriptionLogin) => void;
  /** Gets a text for the user. */
  onError: (text: string) => void;
};

export type SubscriptionLoginControl = SignInState & {
  start(request: SignInRequest): void;
  cancel(): void;
  retry(): void;
  reopenPage(): void;
  reopenPrompt(): void;
  /** The page draws it over its content. */
  prompt: ReactElement | null;
};

/** A page's sign-in with a provider; it is cancelled when the page goes. */
export function useSubscriptionLogin(callbacks: Callbacks): SubscriptionLoginControl {
  const { api, platform, runtime } = useServices();
  const [prompt, openPrompt] = usePrompt();
  const latest = useLatest(callbacks);
  const changed = useModelsChanged();
  // The initializer runs once, so the services of the first render stay in use; only the callbacks
  // are kept current, through `latest`.
  const [signIn] = useState(
    () =>
      new SubscriptionSignIn({
        api,
        scheduler: runtime.scheduler,
        confirm: confirmAlert,
        prompt: openPrompt,
        openExternal: platform.openExternal,
        open: new OpenSignIn(platform.storage),
        // The models are marked as changed first, so this happens even if the page's callback
        // throws.
        onDone(login) {
          changed();
          latest.current.onDone(login);
        },
        onError: (text) => latest.current.onError(text),
      }),
  );
  const state = useStore(signIn.store);
  // The cleanup is `cancel` itself. It is handed over without its object, here and below, so it
  // must work without a receiver.
  useEffect(() => signIn.cancel, [signIn]);
  return {
    ...state,
    prompt,
    start: (request) => void signIn.start(request),
    cancel: signIn.cancel,
    retry: signIn.retry,
    reopenPage: signIn.reopenPage,
    reopenPrompt: signIn.reopenPrompt,
  };
}
