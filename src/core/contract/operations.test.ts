import { expect, test } from "vitest";
import { resourcePlatformOperations, workbenchOperations } from "./allOperations";
import { calls } from "./calls";
import type { Entry } from "./entry";
import { clientOperations, findOperation, type OperationSpec } from "./operations";

const operations = [...workbenchOperations.values(), ...resourcePlatformOperations.values()];
const placeholders = (path: string) => [...path.matchAll(/\{(\w+)\}/g)].map((match) => match[1]);

test("an address belongs to one operation only", () => {
  const matches = (operation: OperationSpec, method: string, address: string) =>
    operation.method === method &&
    new RegExp(`^${operation.path.replace(/\{\w+\}/g, "[^/]+")}$`).test(address);

  const shared = operations.flatMap((operation) => {
    const address = operation.path.replace(/\{\w+\}/g, "id1");
    const owners = operations.filter((other) => matches(other, operation.method, address));
    return owners.length === 1 ? [] : [owners.map((owner) => owner.id)];
  });
  expect(shared).toEqual([]);
});

test("paths and query names can be filled from a call's parameters", () => {
  const faulty = operations.filter(
    ({ method, path, query }) =>
      // Only actions and fixed words may stand beside placeholders.
      !/^(\/([a-z0-9-]+|\.well-known|\{(\w+)\})(:[a-z-]+)?)+$/.test(path) ||
      query.some((name) => !/^\w+$/.test(name) || placeholders(path).includes(name)) ||
      (query.length > 0 && method !== "GET" && method !== "DELETE"),
  );
  expect(faulty).toEqual([]);
});

test("the whole catalogue holds what the client calls, and each record under its own id", () => {
  for (const [id, operation] of clientOperations) {
    expect(workbenchOperations.get(id)).toBe(operation);
  }
  for (const catalogue of [workbenchOperations, resourcePlatformOperations]) {
    for (const [id, operation] of catalogue) {
      expect([operation.id, operation.id.split(".")[0]]).toEqual([id, operation.module]);
    }
  }
  const sockets = operations.filter(({ webSocket }) => webSocket).map(({ id }) => id);
  expect(sockets).toEqual(["messaging.Connect", "rpguest.Tunnel"]);
});

test("every write says what a lost reply means, and no read does", () => {
  const wrong = Object.entries<Entry>(calls).filter(
    ([id, { write }]) => (findOperation(id)?.method === "GET") !== (write === undefined),
  );
  expect(wrong.map(([id]) => id)).toEqual([]);
});
