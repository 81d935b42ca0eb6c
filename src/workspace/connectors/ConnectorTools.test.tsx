// @vitest-environment jsdom

import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { expect, test } from "vitest";
import { useLoadFor } from "@/common/load/useLoadFor";
import { useServices } from "@/services/useServices";
import { ConnectorTools } from "./ConnectorTools";

/**
 * Feeds ConnectorTools from the real load hook, so a reload that the component asks for goes
 * through the test service. The signature is constant because no test here renews the grant.
 */
function Tools() {
  const { api } = useServices();
  const access = useLoadFor("con_github", async (connector_ref) => ({
    ...(await api.call("connector.GetConnectorAccess", { connector_ref })),
    signature: "",
  }));
  return <ConnectorTools access={access} state="on" />;
}

test("after a change elsewhere the next press waits for what holds now, and counts", async () => {
  const { calls, host, service, settle } = await renderWithService(<Tools />, { scenario: "busy" });
  const pressTool = async () => {
    await press(byRole("switch", "Manage issues"));
    await settle();
  };
  // Counts the requests that were sent, which shows whether a press got through at all.
  const changes = () => calls().filter((id) => id === "connector.SetConnectorTool").length;
  const before = host.textContent;
  // Moves the service's revisions past the one on the page, so the first press is refused; the
  // reload that follows is then held back.
  service.connectors.of("usr_mara").raiseRevisions();
  service.trouble.call({ operation: "connector.GetConnectorAccess", hold: true });
  await pressTool();
  expect(host.textContent).toContain("Permissions changed on another device");
  await pressTool();
  // The second press came while the reload was held, so it sent nothing.
  expect(changes()).toBe(1);

  await settle(() => service.trouble.release());
  await pressTool();
  expect(changes()).toBe(2);
  expect(host.textContent).not.toContain("Permissions changed on another device");
  // The text differs from the start because the third press really changed the tool and with it
  // the count.
  expect(host.textContent).not.toBe(before);
});

test.each([
  ["was made", true],
  ["wasn’t made", false],
])("a change without a reply that %s is told as what it is", async (_case, made) => {
  const { host, service, advance } = await renderWithService(<Tools />, { scenario: "busy" });
  const isOn = () => byRole("switch", "Manage issues").getAttribute("aria-checked") === "true";
  const before = isOn();
  // Three lost replies use up the first request and both repeats. With afterEffect the change is
  // made although no reply arrives.
  const lost = { cut: true, afterEffect: made, times: 3 };
  service.trouble.call({ operation: "connector.SetConnectorTool", ...lost });
  await press(byRole("switch", "Manage issues"));
  // Its two further tries.
  await advance(500);
  await advance(1000);
  expect(isOn()).toBe(made ? !before : before);
  expect(host.textContent?.includes("Couldn’t save")).toBe(!made);
});

test("a change that was made stops passing for a failed one once that is known", async () => {
  const { host, service, advance } = await renderWithService(<Tools />, { scenario: "busy" });
  const lost = { cut: true, afterEffect: true, times: 3 };
  service.trouble.call({ operation: "connector.SetConnectorTool", ...lost });
  // The reads that could settle the outcome fail too, so the error stands at first. Once six of
  // them have been cut, a later one gets through and clears it.
  service.trouble.call({ operation: "connector.GetConnectorAccess", cut: true, times: 6 });
  await press(byRole("switch", "Manage issues"));
  await advance(5000);
  expect(host.textContent).toContain("Couldn’t save");
  await advance(30_000);
  expect(host.textContent).not.toContain("Couldn’t save");
});
