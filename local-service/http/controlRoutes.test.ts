/*
 * Sends switches to the control route over HTTP, then looks into the service itself to see what
 * they changed. One test sets switches of several subjects in a single body, and the other mixes a
 * known name with an unknown one.
 */
import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, test } from "vitest";

function start() {
  const { service, runtime } = startLocalService({ scenario: "busy" });
  const post = async (switches: object) => {
    const reply = await runtime.http.send({
      method: "POST",
      url: `${LOCAL_BASE_URL}/local/trouble`,
      headers: { "Content-Type": "application/json" },
      body: JSON.stringify(switches),
    });
    return reply.status;
  };
  return { service, post };
}

test("one body reaches the switches of several subjects, for every account", async () => {
  const { service, post } = start();
  await post({
    call: { operation: "account.GetMe", status: 503 },
    plus: "pending",
    machine: { machine_id: "mch_desk", status: "offline" },
    grants: [],
    messageDelivery: "steer",
    sites: { fallback: { down: true } },
  });
  expect(service.trouble.takeCall("account.GetMe")?.status).toBe(503);
  expect(service.plan.of("usr_mara").state).toBe("pending");
  expect(service.plan.of("usr_jonas").state).toBe("pending");
  expect(service.machines.of("usr_mara").get("mch_desk").status).toBe("offline");
  // Only the machine that was named goes offline; the same account's other one stays online.
  expect(service.machines.of("usr_mara").get("mch_cellar").status).toBe("online");
  expect(service.connectors.of("usr_mara").grants).toEqual([]);
  expect(service.configuration.of("usr_mara").record?.default_message_delivery).toBe("steer");
  // The switch names one site, so the other stays up.
  expect([service.sites.primary.down, service.sites.fallback.down]).toEqual([false, true]);
});

test("a body with a misspelt switch is refused whole", async () => {
  const { service, post } = start();
  // The names are checked before any switch is applied, so the valid "plus" beside the wrong name
  // must have no effect either.
  expect(await post({ plus: "none", qouta: {} })).toBe(400);
  expect(service.plan.of("usr_mara").state).toBe("active");
});
