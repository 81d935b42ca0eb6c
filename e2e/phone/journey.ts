import { createLocalService } from "@local-service/createLocalService";
import { listen } from "@local-service/listen";
import type { LocalService } from "@local-service/localService";
import { test as base, expect } from "@playwright/test";
import type { System } from "./device";
import { Phone } from "./phone";

export type Options = {
  system: System;
  /** How long the agent takes; 1 is a human pace. */
  pace: number;
};

type Fixtures = { service: LocalService; phone: Phone };

/** A journey on a pretend phone, with a local service of its own. It fails on whatever a phone would. */
export const test = base.extend<Options & Fixtures>({
  system: ["android", { option: true }],
  pace: [0.02, { option: true }],
  service: async ({ pace }, use) => {
    await use(createLocalService({ scenario: "busy", pace }));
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
