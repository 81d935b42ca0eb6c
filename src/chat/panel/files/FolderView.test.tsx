import { renderWithService } from "@testing/renderWithService";
import { silenceResizeObserver } from "@testing/silenceResizeObserver";
import { expect, onTestFinished, test, vi } from "vitest";
import { FolderView } from "./FolderView";

silenceResizeObserver();

test("a project that is still being cloned isn’t taken for an empty one", async () => {
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval"] });
  onTestFinished(() => void vi.useRealTimers());
  const where = { sessionId: "ses_seeds", projectId: "prj_barrels", folder: "" };
  const { host, settle, service } = await renderWithService(
    <FolderView {...where} onTop onUp={() => {}} onOpen={() => {}} />,
    { scenario: "busy" },
  );
  expect(host.textContent).toBe("Project files");
  const project = service.projects.get("usr_mara", where.projectId);
  project.files.write("barrels.csv", "");
  project.change({ state: "published" });
  await settle(() => vi.advanceTimersByTime(5000));
  expect(host.textContent).toContain("barrels.csv");
});
