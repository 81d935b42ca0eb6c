import { render } from "@testing/render";
import { expect, test } from "vitest";
import { NetworkError, toApiError } from "@/core/api/errors";
import type { Session } from "@/core/contract/session";
import { createCoreStores } from "@/core/stores/coreStores";
import type { Services } from "@/services/services";
import { ServicesProvider } from "@/services/useServices";
import { useOrigin } from "./useOrigin";

const child: Session = { session_id: "b", state: "idle", parent_session_id: "a", spawned: true };
const parent: Session = { session_id: "a", state: "idle", title: "Plan the garden" };

function Origin() {
  const { title = "…", gone, fork } = useOrigin(child) ?? {};
  return <p>{[title, gone && "gone", fork && "fork"].filter(Boolean).join(" ")}</p>;
}

test.each([
  ["is fetched", () => parent, "Plan the garden"],
  ["was deleted, as its record says", () => ({ ...parent, state: "deleted" }), /gone$/],
  ["isn’t there any more", () => Promise.reject(toApiError(404, undefined)), "… gone"],
  ["can’t be asked for without a connection", () => Promise.reject(new NetworkError()), "…"],
])("the session that another came from %s", async (_case, answer, text) => {
  const stores = createCoreStores();
  const feed = {
    store: { getState: () => ({ loaded: true }) },
    putFetched: (sessions: Session[]) => stores.sessions.getState().upsertSessions(sessions),
  };
  const services = {
    api: { call: async () => answer() },
    scope: { get: () => feed, subscribe: () => () => {} },
    stores,
  } as unknown as Services;
  const { host } = await render(
    <ServicesProvider value={services}>
      <Origin />
    </ServicesProvider>,
  );
  if (typeof text === "string") expect(host.textContent).toBe(text);
  else expect(host.textContent).toMatch(text);
});
