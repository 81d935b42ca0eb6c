/*
 * Tests the acceptance of admin access against the local service: when it is asked for, for whom
 * it is stored, and what happens when the storage or the service fails. One setup ties the
 * question and the acceptance to the same client and storage, so each test can ask, accept and ask
 * again.
 */
import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { createMemoryStorage } from "@testing/memoryStorage";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import type { KvStorage } from "@/core/ports";
import { Account } from "@/data/account/account";
import {
  hasConfirmedVmAdmin,
  needsVmAdminFirstConfirm,
  vmAdminConfirmKey,
} from "@/services/remembered/vmAdminConfirm";
import { acceptAdminRisks } from "./adminRisk";

const MARA = "usr_mara";

function setUp(storage: KvStorage = createMemoryStorage()) {
  const { service, runtime, auth } = startLocalService({ scenario: "busy" });
  const api = createApiClient({ baseUrl: LOCAL_BASE_URL, runtime, auth });
  const account = new Account(api);
  return {
    service,
    account,
    storage,
    needed: (userId = MARA) => needsVmAdminFirstConfirm(api, storage, userId),
    accept: (mode: string, tokenUserId?: string) =>
      acceptAdminRisks({ api, account, storage, mode, tokenUserId }),
  };
}

test("a first session waits for the acceptance, unless admin access is off or can't be asked for", async () => {
  const { service, storage, needed } = setUp();
  // A bare "true" under the user's key doesn't count as an acceptance, so the question is still
  // needed.
  await storage.set("prefs", vmAdminConfirmKey(MARA), "true");
  expect(await needed()).toBe(true);
  service.trouble.call({ operation: "workspace.Get", code: "FORBIDDEN" });
  expect(await needed()).toBe(false);
  service.workspace.of(MARA).update({ vm_admin_enabled: false });
  expect(await needed()).toBe(false);
});

test("it is stored for the token's user and the account's, and for nobody else", async () => {
  const { storage, account, accept, needed } = setUp();
  await account.me();
  await accept("first", "of-token");
  // A new object with the same content: what is found through it must come from the storage and
  // not from anything remembered for the first object.
  const afterRestart = { ...storage };
  expect(await hasConfirmedVmAdmin(afterRestart, "of-token")).toBe(true);
  expect(await hasConfirmedVmAdmin(afterRestart, MARA)).toBe(true);
  expect(await needed("usr_jonas")).toBe(true);
});

test("it counts though the storage fails, and the account is asked for when no user is known", async () => {
  // Reading and writing both fail, so the acceptance can only hold in memory. No user is passed
  // either, and the account hasn't been loaded, so the id has to be asked for first.
  const broken = () => Promise.reject(new Error("full"));
  const { accept, needed } = setUp({ ...createMemoryStorage(), get: broken, set: broken });
  expect(await needed()).toBe(true);
  await accept("first");
  expect(await needed()).toBe(false);
});

test("turning admin access on counts only once the service has saved it", async () => {
  const { service, storage, accept } = setUp();
  service.workspace.of(MARA).update({ vm_admin_enabled: false });
  // The refusal holds for one call: the second acceptance below succeeds without the trouble being
  // cleared. In between nothing may be stored, or the user would count as having accepted an
  // access that was never turned on.
  service.trouble.call({ operation: "workspace.UpdateSettings", code: "FORBIDDEN" });
  await expect(accept("enable", MARA)).rejects.toThrow();
  expect(await hasConfirmedVmAdmin(storage, MARA)).toBe(false);
  await accept("enable", MARA);
  expect(service.workspace.of(MARA).settings).toEqual({ vm_admin_enabled: true });
  expect(await hasConfirmedVmAdmin(storage, MARA)).toBe(true);
});
