// @vitest-environment jsdom

import { renderWithService } from "@testing/renderWithService";
import { expect, test } from "vitest";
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
