import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { watchToast } from "@testing/watchToast";
import { act, useImperativeHandle, useRef } from "react";
import { expect, test } from "vitest";
import { drafts } from "@/services/remembered/drafts";
import { attachmentLists } from "../attachments/attachmentLists";
import type { ComposerHandle } from "../composer/composerProps";
import { QueuedRow } from "../rows/user/QueuedRow";
import { useQueueActions } from "./useQueueActions";

const told = watchToast();

type Files = { kind: string; ref: string }[];
const NO_FILES: Files = [];

type QueueProps = { sessionId: string; files?: Files; sideChat?: boolean };

function Queue({ sessionId, files = NO_FILES, sideChat = true }: QueueProps) {
  const composer = useRef<ComposerHandle>(null);
  useImperativeHandle(composer, () => ({ fill() {}, focus() {}, restoreBlock: () => null }));
  const caps = { supports_steer: true, supports_side_chat: sideChat };
  const actions = useQueueActions(sessionId, true, caps, composer, () => {});
  const msg = { clientMsgId: "q", text: "Then the tests", attachments: files };
  return <QueuedRow msg={msg} actions={actions} />;
}

const openQueue = (files = NO_FILES) =>
  renderWithService(<Queue sessionId="s" files={files} />, {
    prepare({ service }) {
      const { queue } = service.sessions.add("usr_mara", { session_id: "s", state: "running" });
      queue.push({ clientMsgId: "q", text: "Then the tests", state: "active" });
    },
  });

async function openMenu() {
  await press(byRole("button", "Queued message"));
  // The browser answers where the button lies a moment later.
  await act(() => new Promise((resolve) => setTimeout(resolve)));
}

async function choose(action: string) {
  await openMenu();
  await press(byRole("menuitem", action));
}

test("nothing moves to a side chat that the agent doesn’t have", async () => {
  await renderWithService(<Queue sessionId="s" sideChat={false} />);
  await openMenu();
  const offered = [...document.querySelectorAll("[role=menuitem]")].map((item) => item.textContent);
  expect(offered).toEqual(["Send now", "Edit", "Remove"]);
});

test("a message that the plan doesn’t let go at once hasn’t started", async () => {
  const { service, settle } = await openQueue();
  service.trouble.call({ operation: "session.SteerQueuedMessage", code: "PLAN_REQUIRED" });
  await choose("Send now");
  await settle();
  expect(told()).toMatch(/so this message hasn’t started\.$/);
});

test.each([
  { action: "Edit", files: [{ kind: "image", ref: "att_1" }] },
  { action: "Move to side chat", files: NO_FILES },
])(
  "a message taken out of the queue by $action is a draft of its session once the user has left",
  async ({ action, files }) => {
    const { service, services, settle, draw } = await openQueue(files);
    const texts = services.scope.get(drafts);
    texts.set("s", "First this");
    service.trouble.call({ operation: "session.WithdrawQueuedMessage", hold: true });
    await choose(action);
    await settle();
    await draw(<Queue sessionId="ses_other" />);
    await draw(null);
    expect(texts.get("s")).toBe("First this");
    await settle(() => service.trouble.release());
    expect([texts.get("s"), texts.get("ses_other")]).toEqual(["First this\nThen the tests", ""]);
    const refsOf = (id: string) =>
      services.scope
        .get(attachmentLists)
        .of(id)
        .tiles.map(({ ref }) => ref);
    expect([refsOf("s"), refsOf("ses_other")]).toEqual([files, []]);
  },
);

test.each([
  { action: "Edit", draft: "Then the tests" },
  { action: "Remove", draft: "" },
])("to choose $action twice on a slow line is no failure", async ({ action, draft }) => {
  const { service, services, settle } = await openQueue();
  const operation = "session.WithdrawQueuedMessage";
  service.trouble.call({ operation, hold: true, afterEffect: true });
  for (let presses = 0; presses < 2; presses += 1) {
    await choose(action);
    await settle();
  }
  await settle(() => service.trouble.release());
  expect([told(), services.scope.get(drafts).get("s")]).toEqual([undefined, draft]);
});

test.each([
  { afterEffect: true, draft: "Then the tests" },
  { afterEffect: false, draft: "" },
])("a message isn't lost with the connection that was to take it out: %o", async (lost) => {
  const { afterEffect, draft } = lost;
  const { service, services, advance } = await openQueue();
  const texts = services.scope.get(drafts);
  service.trouble.call({ operation: "*", cut: true, afterEffect, times: 99 });
  for (let presses = 0; presses < 2; presses += 1) {
    await choose("Edit");
    await advance(60_000);
  }
  expect(texts.get("s")).toBe("");
  service.trouble.clear();
  await advance(60_000);
  expect(texts.get("s")).toBe(draft);
  expect(service.sessions.get("usr_mara", "s").queue).toHaveLength(draft ? 0 : 1);
});
