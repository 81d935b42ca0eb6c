/*
 * Sends whoever follows the plan's link on to the page that fits the plan, and shows a loading
 * state until then. plusFlowGate turns the plan's state, or a failed load, into a gate; once that
 * is no longer wait, the effect calls lead, which replaces this screen or closes it.
 */
import { useEffect, useEffectEvent } from "react";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { useNavigation } from "@/common/navigation/useNavigation";
import { useReplaceScreen } from "@/common/navigation/useReplaceScreen";
import { PageState } from "@/common/views/PageState";
import { useCloseButton } from "../kit/useCloseButton";
import { usePlus } from "../kit/usePlus";
import { plusFlowGate } from "./plusGate";

/** Where the link to the plan arrives. It gives way as soon as it is known how the plan stands. */
export function PlusEntryScreen({ route }: ScreenProps<"PlusEntry">) {
  const { view, error, loading } = usePlus();
  const navigation = useNavigation();
  const close = useCloseScreen();
  const replace = useReplaceScreen();
  // An error counts only when no load is running, so a new try under way isn't taken for the final
  // answer.
  const gate = plusFlowGate(view?.state, !loading && error !== undefined);
  const sessionId = route.params?.sessionId;
  useModalHeader();
  useCloseButton(() => void close());

  // An effect event reads the session and the navigation as they are when it runs, so the effect
  // can depend on the gate alone and a mere new render doesn't navigate again.
  const lead = useEffectEvent(() => {
    if (gate === "ready") replace("PlusReady", sessionId ? { sessionId } : undefined);
    else if (gate === "manage") replace("PlusManage", undefined);
    else if (gate === "close" && navigation.canGoBack()) close();
  });
  useEffect(() => {
    if (gate !== "wait") lead();
  }, [gate]);
  return <PageState grouped state="loading" />;
}
