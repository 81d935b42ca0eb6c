/*
 * Checks the rules for grants, texts, initials and tools by calling the functions directly, and
 * the loading of the catalogue against a local service. The grant cases go through state and text
 * together, so a change in `connState` shows up in the row's wording as well. Apart from the last
 * test, which sends its requests through a real API client, everything here works on plain values.
 */
import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import { ApiError } from "@/core/api/errors";
import type { ConnectorGrant } from "@/core/contract/connector";
import { BUILTIN_CATALOG, entryOf, groupCatalog, loadConnectors } from "./catalog";
import type { ConnectFlow } from "./connectFlows";
import { accessErrorKey, connectFailKey, detailNotice, rowSub } from "./connectorTexts";
import { connState, GMAIL_READONLY_SCOPE, gmailLimited, grantSig, liveGrant } from "./grantState";
import { initials, toolControl } from "./tools";

/**
 * A sound grant with the tier "read_send" and no list of scopes; a case names only what differs.
 */
const gmail = (more: Partial<ConnectorGrant> = {}): ConnectorGrant => ({
  connector_ref: "con_1",
  provider: "gmail",
  status: "active",
  scope_tier: "read_send",
  ...more,
});

// The columns are the case's name, the grant, its state and the key of its row. The first two
// differ only in the list of scopes: absent it proves nothing, empty it proves that reading was
// refused.
test.each([
  ["no list of scopes", gmail(), "on", "Read & send"],
  ["an empty list", gmail({ granted_scopes: [] }), "partial", "Send only · limited"],
  ["reading", gmail({ granted_scopes: [GMAIL_READONLY_SCOPE] }), "on", "Read & send"],
  ["sending alone", gmail({ scope_tier: "send_only" }), "on", "Send only"],
  ["an expired one", gmail({ status: "needs_reauth" }), "reauth", "Reconnect needed"],
  ["a revoked one", gmail({ status: "revoked" }), "off", "Not connected"],
])("a Gmail grant with %s", (_name, grant, state, sub) => {
  expect([connState(grant), rowSub("gmail", grant).msg.key]).toEqual([state, sub]);
  // Worked out from the case and not from the code under test. The send-only case has the state
  // "on" and is limited all the same.
  const limited = state === "partial" || grant.scope_tier === "send_only";
  expect(gmailLimited(grant)).toBe(limited);
  if (limited) expect(detailNotice(grant)?.tier).toBe("read_send");
});

test("a failed attempt shows only where nothing is connected, a waiting one always", () => {
  const flow = (step: ConnectFlow["step"]) => ({ step }) as ConnectFlow;
  // Names its service under `type` and has no `provider`, so finding it below also proves that
  // such grants are recognised.
  const grant = { connector_ref: "con_2", type: "linear", account_login: "mara" };
  expect(liveGrant([grant], "linear")).toBe(grant);
  expect([
    rowSub("linear", undefined, flow("fail")),
    rowSub("linear", grant, flow("fail")),
    rowSub("linear", grant, flow("wait")),
  ]).toEqual([
    { msg: { key: "Not completed" }, warn: true },
    { msg: { key: "Connected · {account}", vars: { account: "mara" } } },
    { msg: { key: "Waiting for browser…" } },
  ]);
});

test("an absent list of scopes signs like an empty one, a renewal differently", () => {
  expect(grantSig(gmail())).toBe(grantSig(gmail({ granted_scopes: [] })));
  // The creation time is part of the signature, so a renewal that keeps the reference, tier and
  // scopes still counts as a change.
  expect(grantSig(gmail())).not.toBe(grantSig(gmail({ created_at: "2026-01-01T00:00:00Z" })));
});

// "mara-lind qvist" splits into three words, of which the first two give M and L. The address
// loses what follows the @ and then splits at the dot. "马拉" is a single word, so its own first two
// characters are taken.
test.each([
  ["maral", "MA"],
  ["mara-lind qvist", "ML"],
  ["mara.lindqvist@example.com", "ML"],
  ["马拉", "马拉"],
  ["", ""],
])("the initials of %j are %j", (text, letters) => {
  expect(initials(text)).toBe(letters);
});

test("a tool can be switched only when it is granted, free and the grant is sound", () => {
  // Leaves out `enabled`, since the kind of control doesn't depend on whether the tool is on.
  const tool = { id: "a", granted: true, mutable: true };
  expect([
    toolControl(tool, "on"),
    toolControl(tool, "reauth"),
    toolControl({ ...tool, mutable: false }, "on"),
    toolControl({ ...tool, granted: false }, "reauth"),
  ]).toEqual(["switch", "locked", "locked", "not_granted"]);
});

test("reasons become texts, unknown ones the provider's own", () => {
  const error = (reason: unknown) =>
    new ApiError("CONFLICT", "", 409, { code: "CONFLICT", details: { reason } });
  expect(accessErrorKey(error("revoked"))).toBe("Connection lost.");
  // One reason the table lacks, one that every plain object inherits, and one that isn't text: all
  // must give null, so that the caller's own message is used.
  expect(["tool_disabled", "constructor", 7].map((each) => accessErrorKey(error(each)))).toEqual([
    null,
    null,
    null,
  ]);
  expect(connectFailKey("internal", "gmail")).toMatch(/^The browser was closed/);
  expect(connectFailKey(undefined, "github")).toMatch(/^Authorization wasn’t completed/);
});

test("the built-in catalogue stands in for a missing one, never for an empty or broken one", async () => {
  const { runtime, auth, service } = startLocalService({ scenario: "busy" });
  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  const operation = "connector.ListConnectorCatalog";
  // Each trouble is used up by the load that follows it, which is why the last load succeeds
  // without any clearing. The order of these steps therefore matters.
  service.trouble.call({ operation, status: 404 });
  // `toBe` asks for the very same object, not an equal copy.
  expect((await loadConnectors(api)).catalog).toBe(BUILTIN_CATALOG);
  service.trouble.call({ operation, code: "FORBIDDEN" });
  await expect(loadConnectors(api)).rejects.toMatchObject({ code: "FORBIDDEN" });

  const { catalog } = await loadConnectors(api);
  expect(groupCatalog(catalog).mail.map(({ provider }) => provider)).toEqual(["gmail", "outlook"]);
  // A group that the code doesn't know falls under `app`, so the entry isn't lost from the list.
  // The next line shows the same for a provider with no entry at all, whose id also serves as its
  // name.
  expect(groupCatalog([{ provider: "x", name: "X", group: "new" }]).app).toHaveLength(1);
  expect(entryOf([], "x")).toEqual({ provider: "x", name: "x", group: "app" });
});
