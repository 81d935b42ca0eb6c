import { factsOf } from "@local-service/attachments/fileFacts";
import { jars } from "@local-service/attachments/samples";
import { renderWithService } from "@testing/renderWithService";
import { expect, test } from "vitest";
import { setSessionRows } from "@/timeline/rows/rowsStore";
import type { ChatActions } from "./chatActions";
import { useRowActions } from "./useRowActions";

let actions: ChatActions;

function Chat() {
  actions = useRowActions("ses_tides", { current: null });
  return null;
}

test("what a retry couldn’t send goes out once, though two buttons offer to try again", async () => {
  const { service, services, network, settle, advance } = await renderWithService(<Chat />, {
    scenario: "busy",
  });
  const { outbox, stores } = services;
  const { ref: id, kind, name, size, content_type: contentType } = factsOf(jars);
  const attachments = [{ id, kind, name, size, contentType }];
  setSessionRows(stores.rows, "ses_tides", [
    { key: "k", kind: "user", turnId: "1", text: "Go on", attachments },
  ]);
  network.online = false;
  await settle(() => actions.retry());
  await advance(10_000);
  network.online = true;
  await settle(() => actions.retry());
  for (const { clientMsgId } of outbox.list("ses_tides")) {
    await settle(() => void outbox.retry("ses_tides", clientMsgId));
  }
  expect(service.sessions.get("usr_mara", "ses_tides").accepted.size).toBe(1);
});
