import { expectTypeOf, test } from "vitest";
import type { User } from "../contract/account";
import type { ParamsOf } from "../contract/calls";
import { type Empty, type Entries, entry } from "../contract/entry";
import type { Session } from "../contract/session";
import type { ApiClient } from "./apiClient";

/* These hold at the type check: a line that it no longer refuses fails there. Nothing is called. */

test("a call that the contract doesn't allow is a type error", () => {
  void ((api: ApiClient) => [
    // @ts-expect-error: a misspelt parameter of the path
    api.call("session.Rename", { sesion_id: "s", title: "t" }),
    // @ts-expect-error: a misspelt parameter of the entry
    api.call("session.Rename", { session_id: "s", titel: "t" }),
    // @ts-expect-error: a misspelt optional parameter
    api.call("session.ListRecentSessions", { q: "tides", per_projet_limit: 1 }),
    // @ts-expect-error: a value of the wrong type
    api.call("session.Rename", { session_id: 1, title: "t" }),
    // @ts-expect-error: required parameters left out
    api.call("session.Rename"),
    // @ts-expect-error: a parameter where there is none
    api.call("account.GetMe", { user_id: "u" }),
    // @ts-expect-error: the caller doesn't choose the reply's type
    api.call<{ bananas: number }>("account.GetMe"),
    // @ts-expect-error: a misspelt id
    api.call("account.GetMee"),
    // @ts-expect-error: an id of the catalogue that has no entry, as it isn't called by name
    api.call("meta.Health"),
  ]);
});

test("a reply is the contract's record, with no other fields", () => {
  void (async (api: ApiClient) => {
    expectTypeOf(await api.call("account.GetMe")).toEqualTypeOf<User>();
    const session = await api.call("session.Rename", { session_id: "s", title: "t" });
    expectTypeOf(session).toEqualTypeOf<Session>();
    // @ts-expect-error: a misspelt field
    session.pinnned;
    const { projects } = await api.call("project.ListProjects");
    // @ts-expect-error: any list may be absent
    projects.length;
  });
});

test("the path's parameters join the entry's, which may give them another type", () => {
  expectTypeOf<ParamsOf<"session.EditMessage">>().toEqualTypeOf<{
    session_id: string;
    seq: number;
    clientMsgId: string;
    text: string;
  }>();
});

test("an entry is for an id of the catalogue, and names what its reply needs", () => {
  void ({
    // @ts-expect-error: a misspelt id
    "session.Pinn": entry<{ params: Empty; reply: Empty }>(),
    // @ts-expect-error: without its id a session is of no use
    "session.GetSession": entry<{ params: Empty; reply: Session }>(),
  } satisfies Entries);
});
