import { byRole, press, render } from "@testing/render";
import { watchToast } from "@testing/watchToast";
import { expect, test } from "vitest";
import type { PreviewPort } from "@/core/contract/preview";
import type { Services } from "@/services/services";
import { ServicesProvider } from "@/services/useServices";
import { PreviewCard } from "./PreviewCard";

const told = watchToast();

const show = (port: PreviewPort, services = {}) =>
  render(
    <ServicesProvider value={services as Services}>
      <PreviewCard port={port} />
    </ServicesProvider>,
  );

test.each([
  [{ name: "Shop", process: "node" }, "Shop"],
  [{ name: "", process: "node" }, "node"],
  [{}, "Port 3000"],
])("the port %j is called %s", async (port, title) => {
  const { host } = await show({ port: 3000, ...port });
  expect(host.textContent).toMatch(new RegExp(`^${title}localhost:3000(Preview)?$`));
});

test("the browser gets the address that the service gives, and a failure is told", async () => {
  const opened: string[] = [];
  const call = async (_operation: string, { project_id, port, frame }: Record<string, unknown>) => {
    if (opened.length > 0) throw new Error("The line is dead");
    return { url: `https://${port}.${project_id}.example/?frame=${frame}` };
  };
  const platform = { openExternal: (url: string) => opened.push(url) };
  await show(
    { port: 3000, project_id: "shop" },
    { api: { call }, platform, hasSignedOut: () => false },
  );
  await press(byRole("button", "Open in Chrome"));
  await press(byRole("button", "Open in Chrome"));
  expect(opened).toEqual(["https://3000.shop.example/?frame=false"]);
  expect(told()).toBe("The line is dead");
});
