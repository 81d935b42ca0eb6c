import { renderWithService } from "@testing/renderWithService";
import type { TestApp } from "@testing/testApp";
import { expect, test } from "vitest";
import type { ApiError } from "@/core/api/errors";
import { useCall } from "./useCall";
import { useReloadOnChange } from "./useReloadOnChange";

const GET = "session.GetSession";

type TitleProps = { id: string | undefined; revision: number; renders: string[] };

/** A session's title. It notes every render, also those that never reach the page. */
function Title({ id, revision, renders }: TitleProps) {
  const call = useCall(GET, id ? { session_id: id } : undefined);
  useReloadOnChange(call, revision);
  const { data, error, loading } = call;
  const failure = error && ((error as ApiError).code ?? "failed");
  const parts = [`${id}:`, data?.title, failure, loading && "loading"];
  renders.push(parts.filter(Boolean).join(" "));
  return null;
}

async function open(first: string | undefined) {
  const renders: string[] = [];
  const prepare = ({ service }: TestApp) => {
    service.sessions.add("usr_mara", { session_id: "a", state: "idle", title: "Apples" });
    service.sessions.add("usr_mara", { session_id: "b", state: "idle", title: "Beans" });
  };
  const page = await renderWithService(<Title id={first} revision={0} renders={renders} />, {
    prepare,
  });
  return {
    ...page,
    /** The different texts that were rendered since it was last asked. */
    seen: () => [...new Set(renders.splice(0))],
    async show(id: string | undefined, revision = 0) {
      await page.draw(<Title id={id} revision={revision} renders={renders} />);
      await page.settle();
    },
  };
}

test("no render has the reply or the error of other parameters", async () => {
  const { show, seen } = await open("a");
  expect(seen()).toEqual(["a: loading", "a: Apples"]);
  await show("nope");
  expect(seen()).toEqual(["nope: loading", "nope: NOT_FOUND"]);
  await show("b");
  expect(seen()).toEqual(["b: loading", "b: Beans"]);
});

test("a reply that comes after the parameters have changed is dropped", async () => {
  const { show, seen, service, settle } = await open(undefined);
  service.trouble.call({ operation: GET, hold: true });
  await show("a");
  await show("b");
  await settle(() => service.trouble.release());
  expect(seen()).toEqual(["undefined:", "a: loading", "b: loading", "b: Beans"]);
});

test("without parameters nothing is called or kept", async () => {
  const { show, seen, calls } = await open(undefined);
  await show(undefined, 1);
  expect([seen(), calls()]).toEqual([["undefined:"], []]);
  await show("a", 2);
  seen();
  await show(undefined, 2);
  expect([seen(), calls()]).toEqual([["undefined:"], [GET]]);
});

test("equal parameters aren’t asked again, and their reply stays through a reload that fails", async () => {
  const { show, seen, calls, service } = await open("a");
  seen();
  await show("a");
  expect(calls()).toHaveLength(1);
  service.trouble.call({ operation: GET, code: "FORBIDDEN" });
  await show("a", 1);
  expect(seen()).toEqual(["a: Apples", "a: Apples loading", "a: Apples FORBIDDEN"]);
  await show("a", 2);
  expect([seen().at(-1), calls().length]).toEqual(["a: Apples", 3]);
});

test("the next user never sees the last one’s reply, and a sign-out calls nothing", async () => {
  const { seen, signIn, settle, services, calls } = await open("a");
  seen();
  await signIn("usr_jonas");
  expect(seen()).toEqual(["a: loading", "a: NOT_FOUND"]);
  await settle(() => services.platform.auth.signOut());
  expect(calls()).toHaveLength(2);
});

test("what nothing answered is asked again once the connection is back, what was refused isn’t", async () => {
  const { show, seen, calls, network, services, service, advance } = await open(undefined);
  network.online = false;
  await show("a");
  await advance(5000);
  expect(seen().at(-1)).toBe("a: failed");
  services.realtime.open();
  network.online = true;
  await advance(60_000);
  // Without a spinner in between: nobody asked.
  expect(seen()).toEqual(["a: Apples"]);

  service.trouble.call({ operation: GET, code: "FORBIDDEN" });
  await show("b");
  const before = calls().length;
  service.hub.closeAll(1011);
  await advance(60_000);
  expect([seen().at(-1), calls().length]).toEqual(["b: FORBIDDEN", before]);
});
