import { expect, it } from "vitest";
import { createCommandBus, NoCommandHandlerError } from "./commandBus";
import { createAppRegistries, createRegistry, slotEntries } from "./registry";

it("a registry lists by order, then by registration, and keeps its list until something changes", () => {
  const registry = createRegistry<{ id: string; order?: number }>("tabs");
  const lists: (readonly unknown[])[] = [];
  registry.subscribe(() => lists.push(registry.list));
  registry.register({ id: "late", order: 1 });
  const remove = registry.register({ id: "a" });
  registry.register({ id: "b" });
  registry.register({ id: "first", order: -1 });
  const ids = () => registry.list.map(({ id }) => id);
  expect(ids()).toEqual(["first", "a", "b", "late"]);
  expect(registry.list).toBe(lists.at(-1));
  expect(() => registry.register({ id: "a" })).toThrow("注册表 tabs：id 重复 a");

  remove();
  registry.register({ id: "a" });
  remove();
  expect(ids()).toEqual(["first", "b", "a", "late"]);
  expect(lists).toHaveLength(6);
});

it("a slot shows only its own entries", () => {
  const { slots } = createAppRegistries();
  slots.register({ id: "x", slot: "footer", order: 2 });
  slots.register({ id: "y", slot: "header", title: "More" });
  slots.register({ id: "z", slot: "footer" });
  expect(slotEntries(slots, "footer").map(({ id }) => id)).toEqual(["z", "x"]);
});

it("a command reaches its one handler, and fails when it has none", async () => {
  const bus = createCommandBus();
  const seen: unknown[] = [];
  const remove = bus.handle("open", (what) => seen.push(what));
  expect(() => bus.handle("open", () => {})).toThrow("命令 open 已有处理方");
  expect(await bus.call("open", 1)).toBeUndefined();
  remove();
  bus.handle("open", () => Promise.reject(new Error("broken")));
  remove();
  await expect(bus.call("open")).rejects.toThrow("broken");
  expect([bus.has("open"), bus.has("close"), seen]).toEqual([true, false, [1]]);
  const missing = bus.call("close");
  await expect(missing).rejects.toBeInstanceOf(NoCommandHandlerError);
  await expect(missing).rejects.toMatchObject({ command: "close" });
});
