import { NavigationContext } from "@react-navigation/native";
import { createMemoryStorage } from "@testing/memoryStorage";
import { byRole, press, render } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { act, useImperativeHandle, useRef } from "react";
import { Pressable } from "react-native";
import { expect, test } from "vitest";
import { drafts } from "@/services/remembered/drafts";
import type { Services } from "@/services/services";
import { createSignedInScope } from "@/services/signedInScope";
import { ServicesProvider } from "@/services/useServices";
import { attachmentLists } from "../attachments/attachmentLists";
import type { ComposerHandle } from "../composer/composerProps";
import { useQueueActions } from "./useQueueActions";

type Taking = { action: "edit" | "sideChat"; attachments: { kind: string; ref: string }[] };

function Queue({ sessionId, action, attachments }: Taking & { sessionId: string }) {
  const composer = useRef<ComposerHandle>(null);
  useImperativeHandle(composer, () => ({ fill() {}, focus() {}, restoreBlock: () => null }));
  const actions = useQueueActions(sessionId, true, { supports_steer: true }, composer, () => {});
  return (
    <Pressable
      role="button"
      onPress={() => actions[action]?.({ clientMsgId: "q", text: "Then the tests", attachments })}
    />
  );
}

test.each<Taking>([
  { action: "edit", attachments: [{ kind: "image", ref: "att_1" }] },
  { action: "sideChat", attachments: [] },
])(
  "a message taken out of the queue for $action is a draft of its session once the user has left",
  async (taking) => {
    let withdrawn = () => {};
    const auth = { userId: () => "ada", signedIn: () => true, onChange: () => () => {} };
    const services = {
      api: {
        call: () =>
          new Promise<void>((resolve) => {
            withdrawn = resolve;
          }),
      },
      platform: { auth, storage: createMemoryStorage() },
      runtime: { randomId: () => "id" },
      scope: createSignedInScope<Services>(() => services, auth),
    } as unknown as Services;
    const view = (sessionId?: string) => (
      <NavigationContext value={{} as never}>
        <ServicesProvider value={services}>
          {sessionId ? <Queue sessionId={sessionId} {...taking} /> : null}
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
    expect([refsOf("a"), refsOf("b")]).toEqual([taking.attachments, []]);
  },
);

test.each([
  { afterEffect: true, draft: "Then the tests" },
  { afterEffect: false, draft: "" },
])("a message isn't lost with the connection that was to take it out: %o", async (lost) => {
  const { afterEffect, draft } = lost;
  const { service, services, advance } = await renderWithService(
    <Queue sessionId="s" action="edit" attachments={[]} />,
    {
      prepare({ service }) {
        const { queue } = service.sessions.add("usr_mara", { session_id: "s", state: "running" });
        queue.push({ clientMsgId: "q", text: "Then the tests", state: "active" });
      },
    },
  );
  const texts = services.scope.get(drafts);
  service.trouble.call({ operation: "*", cut: true, afterEffect, times: 99 });
  for (let presses = 0; presses < 2; presses += 1) {
    await press(byRole("button"));
    await advance(60_000);
  }
  expect(texts.get("s")).toBe("");
  service.trouble.clear();
  await advance(60_000);
  expect(texts.get("s")).toBe(draft);
  expect(service.sessions.get("usr_mara", "s").queue).toHaveLength(draft ? 0 : 1);
});
