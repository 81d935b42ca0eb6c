import { renderWithService } from "@testing/renderWithService";
import type { TestApp } from "@testing/testApp";
import { expect, test } from "vitest";
import type { Session } from "@/core/contract/session";
import { useOrigin } from "./useOrigin";

const child: Session = { session_id: "b", state: "idle", parent_session_id: "a", spawned: true };
const parent = { session_id: "a", state: "idle", title: "Plan the garden" } as const;

function Origin() {
  const { title = "…", gone, fork } = useOrigin(child) ?? {};
  return <p>{[title, gone && "gone", fork && "fork"].filter(Boolean).join(" ")}</p>;
}

test.each<[string, (app: TestApp) => unknown, string]>([
  [
    "is fetched",
    // Lists leave archived sessions out, so only a call of its own finds this one.
    ({ service }) => service.sessions.add("usr_mara", { ...parent, state: "archived" }),
    "Plan the garden",
  ],
  [
    "was deleted, as its record says",
    ({ services }) =>
      services.stores.sessions.getState().upsertSessions([{ ...parent, state: "deleted" }]),
    "Plan the garden gone",
  ],
  ["isn’t there any more", () => {}, "… gone"],
  [
    "can’t be asked for without a connection",
    ({ network }) => {
      network.online = false;
    },
    "…",
  ],
])("the session that another came from %s", async (_case, prepare, text) => {
  const { host, advance } = await renderWithService(<Origin />, { prepare });
  await advance(10_000);
  expect(host.textContent).toBe(text);
});
