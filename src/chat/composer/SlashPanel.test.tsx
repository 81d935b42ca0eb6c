import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { expect, test } from "vitest";
import { SlashPanel } from "./SlashPanel";

test("commands load once for each opening, and only those that work can be picked", async () => {
  let picked = "";
  const panel = (text: string) => (
    <SlashPanel
      sessionId="ses_tides"
      text={text}
      onPick={(next) => {
        picked = next;
      }}
    />
  );
  const { host, draw, settle, calls } = await renderWithService(panel("/"), { scenario: "busy" });
  const loads = () => calls().filter((id) => id === "session.ListSlashCommands").length;
  expect(host.textContent).toContain("/compact [what to keep]");
  expect(host.textContent).toContain("v1.4 · Built-in");
  expect(host.textContent).toContain("Source machine is offline");

  await draw(panel("/b"));
  await press(byRole("button"));
  expect([picked, loads()]).toEqual(["", 1]);
  await draw(panel("/com"));
  await press(byRole("button"));
  expect([picked, loads()]).toEqual(["/compact ", 1]);

  await draw(panel("/compact "));
  expect(host.textContent).toBe("");
  await draw(panel("/zz"));
  await settle();
  expect([host.textContent, loads()]).toEqual(["No matching commands", 2]);
});
