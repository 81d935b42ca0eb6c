import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { expect, test } from "vitest";
import type { SubagentView } from "@/timeline/subagents/subagentsResult";
import { SubagentDetail } from "./SubagentDetail";

test("a link in what a sub-agent found opens", async () => {
  const opened: string[] = [];
  const subagent = { id: "c1", task: "Look", steps: [], result: "[Here](https://a.example/b)" };
  await renderWithService(
    <SubagentDetail
      sessionId="ses_tides"
      subagent={subagent as unknown as SubagentView}
      canStop={false}
      onClose={() => {}}
    />,
    { platform: { openExternal: async (url) => void opened.push(String(url)) } },
  );
  await press(byRole("link", "Here"));
  expect(opened).toEqual(["https://a.example/b"]);
});
