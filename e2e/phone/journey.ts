import { createLocalService } from "@local-service/createLocalService";
import { listen } from "@local-service/listen";
import type { LocalService } from "@local-service/localService";
import { test as base, expect } from "@playwright/test";
import type { System } from "./device";
import { Phone } from "./phone";

export type Options = { system: System };

type Fixtures = { service: LocalService; phone: Phone };

/** A journey on a pretend phone, with a local service of its own. It fails on whatever a phone would. */
export const test = base.extend<Options & Fixtures>({
  system: ["android", { option: true }],
  // biome-ignore lint/correctness/noEmptyPattern: Playwright reads a fixture's needs from this pattern.
  service: async ({}, use) => {
    await use(createLocalService({ scenario: "busy", pace: 0.02 }));
  },
  phone: async ({ system, service }, use) => {
    const door = await listen(service, 0);
    const phone = await Phone.create(system, door.url);
    phone.start();
    await use(phone);
    phone.close();
    await door.close();
    expect([...phone.faults], "what would go wrong on a phone").toEqual([]);
  },
});

export { expect };
