import { renderWithService } from "@testing/renderWithService";
import { expect, test } from "vitest";
import { useSessionDiff } from "./useSessionDiff";

function Count({ enabled }: { enabled: boolean }) {
  return useSessionDiff("ses_seeds", { enabled }).files?.length ?? "none";
}

test("changes load while the agent rests, and again when it has worked", async () => {
  const { host, calls, draw, settle } = await renderWithService(<Count enabled={false} />, {
    scenario: "busy",
  });
  const loads = () => calls().filter((id) => id === "project.SessionDiff").length;
  expect([host.textContent, loads()]).toEqual(["none", 0]);
  for (const enabled of [true, false, true]) {
    await draw(<Count enabled={enabled} />);
    await settle();
    expect(host.textContent).toBe("6");
  }
  expect(loads()).toBe(2);
});
