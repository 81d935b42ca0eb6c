/*
 * Runs the share operations through the app's API client against a local service in the "busy"
 * scenario. A link's fate is read on the service's side, by asking the preview behind its host
 * name why it is closed, while the service's clock is moved on by hand.
 */
import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import type { ParamsOf } from "@/core/contract/calls";

function start() {
  const { clock, service, runtime, auth } = startLocalService({ scenario: "busy" });
  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  const create = (fields: Partial<ParamsOf<"preview.CreateShare">> = {}) =>
    api.call("preview.CreateShare", {
      ...{ project_id: "prj_seeds", kind: "site", port: 5173, scope: "link", expires_in_days: 2 },
      ...fields,
    });
  /** What the link's host says about being closed. */
  const whyClosed = (url = "") =>
    service.previews.behind(new URL(url).hostname.split(".")[0] ?? "")?.whyClosed?.();
  return { clock, api, create, whyClosed };
}

test("a link opens its site until it is revoked or its time is over", async () => {
  const { clock, api, create, whyClosed } = start();
  const [first, second] = [await create(), await create({ expires_in_days: 1 })];
  expect([whyClosed(first.share_url), whyClosed(second.share_url)]).toEqual([undefined, undefined]);
  const { share_id } = first;
  expect(await api.call("preview.RevokeShare", { share_id })).toMatchObject({ status: "revoked" });
  expect(whyClosed(first.share_url)).toContain("revoked");
  // The second link lasts one day, and a link counts as expired from the very moment in
  // `expires_at`, so exactly 24 hours are enough.
  await clock.advance(24 * 3_600_000);
  expect(whyClosed(second.share_url)).toContain("expired");
  const { items } = await api.call("preview.ListShares", { project_id: "prj_seeds" });
  // New shares are put in front, so these two come before the seeded ones.
  expect(items?.map((share) => share.share_id).slice(0, 2)).toEqual([second.share_id, share_id]);
  // Only the reply to creating a share carries its address; the stored records that the list
  // returns have none.
  expect(items?.filter(({ share_url }) => share_url)).toEqual([]);
});

// 0 and 31 lie just outside the accepted 1 to 30 days.
test.each([{ expires_in_days: 0 }, { expires_in_days: 31 }, { port: 4000 }])(
  "a share with %o is refused",
  async (fields) => {
    await expect(start().create(fields)).rejects.toMatchObject({ code: "INVALID_ARGUMENT" });
  },
);
