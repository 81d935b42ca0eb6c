import { NavigationContext } from "@react-navigation/native";
import { byRole, press, render } from "@testing/render";
import { act, useRef } from "react";
import { Pressable } from "react-native";
import { expect, test } from "vitest";
import type { Services } from "@/services/services";
import { createSignedInScope } from "@/services/signedInScope";
import { ServicesProvider } from "@/services/useServices";
import { attachmentLists } from "./attachments/attachmentLists";
import { drafts } from "./composer/drafts";
import { useQueueActions } from "./useQueueActions";

const attachments = [{ kind: "image", ref: "att_1" }];

function Queue({ sessionId }: { sessionId: string }) {
  const composer = useRef({ fill() {}, focus() {}, restoreBlock: () => null });
  const { edit } = useQueueActions(sessionId, true, undefined, composer);
  return (
    <Pressable
      role="button"
      onPress={() => edit({ clientMsgId: "q", text: "Then the tests", attachments })}
    />
  );
}

test("a message taken out of the queue is a draft of its own session, wherever the user is by then", async () => {
  let withdrawn = () => {};
  const auth = { userId: () => "ada", signedIn: () => true, onChange: () => () => {} };
  const services = {
    api: {
      call: () =>
        new Promise<void>((resolve) => {
          withdrawn = resolve;
        }),
    },
    runtime: { randomId: () => "id" },
    scope: createSignedInScope<Services>(() => services, auth),
  } as unknown as Services;
  const view = (sessionId?: string) => (
    <NavigationContext value={{} as never}>
      <ServicesProvider value={services}>
        {sessionId ? <Queue sessionId={sessionId} /> : null}
      </ServicesProvider>
    </NavigationContext>
  );
  const texts = services.scope.get(drafts);
  texts.set("a", "First this");
  const { draw } = await render(view("a"));
  await press(byRole("button"));
  await draw(view("b"));
  await draw(view());
  expect(texts.get("a")).toBe("First this");
  await act(async () => withdrawn());
  expect([texts.get("a"), texts.get("b")]).toEqual(["First this\nThen the tests", ""]);
  const refsOf = (id: string) =>
    services.scope
      .get(attachmentLists)
      .of(id)
      .tiles.map(({ ref }) => ref);
  expect([refsOf("a"), refsOf("b")]).toEqual([attachments, []]);
});
