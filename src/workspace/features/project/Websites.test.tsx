// @vitest-environment jsdom

import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { expect, test } from "vitest";
import { websitesOf } from "./useWebsites";
import { Websites } from "./Websites";

test("a website shows as soon as an agent has started it", async () => {
  const { host, service, services, settle } = await renderWithService(
    <Websites projectId="prj_tides" />,
    { scenario: "busy" },
  );
  services.realtime.subscribeProjects(["prj_tides"]);
  await settle();
  expect(host.textContent).toContain("No website running");
  const server = { project_id: "prj_tides", session_id: "ses_tides", process: "serve" };
  await settle(() => service.previews.serve({ ...server, port: 4321, name: "Tides", folder: "" }));
  expect(host.textContent).toContain("Website port 4321");
});

test("a computer that is stopped runs no website", async () => {
  const { host } = await renderWithService(<Websites projectId="prj_seeds" />, {
    scenario: "busy",
    prepare({ service }) {
      service.plan.of("usr_mara").computer.state = "retained";
    },
  });
  expect(host.textContent).toContain("No website running");
});

const OUTDATED = { code: "ENV_NOT_READY", details: { reason: "runtime_outdated" } } as const;

test.each([
  [{ code: "FORBIDDEN" } as const, "You don’t have permission to do this"],
  [OUTDATED, "The runtime is out of date"],
])("the failure %o doesn’t pass for a project without websites", async (failure, text) => {
  const { host, settle } = await renderWithService(<Websites projectId="prj_seeds" />, {
    scenario: "busy",
    prepare: ({ service }) => service.trouble.call({ operation: "preview.ListPorts", ...failure }),
  });
  expect(host.textContent).toContain(text);
  await press(byRole("button", "Retry"));
  await settle();
  expect(host.textContent).toContain("Website port 5173");
});

test("previews come before the ports of older services, of which only websites count", () => {
  const ports = ["tcp", "http", "ws", "unknown"].map((protocol, port) => ({ port, protocol }));
  expect(websitesOf({ ports }).map(({ port }) => port)).toEqual([1, 3]);
  expect(websitesOf({ previews: [], ports })).toEqual([]);
});
