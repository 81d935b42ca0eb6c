// @vitest-environment jsdom

import { NavigationContext, NavigationRouteContext } from "@react-navigation/native";
import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { leaveAndReturn } from "@testing/showApp";
import { expect, test, vi } from "vitest";
import type { RouteParams } from "@/common/navigation/routeNames";
import { ProjectPicker } from "./kit/ProjectPicker";
import { WorkspaceFeatureScreen } from "./WorkspaceFeatureScreen";

async function open(params: RouteParams["WorkspaceFeature"]) {
  const route = { key: "w", name: "WorkspaceFeature", params } as const;
  const navigation = {
    setOptions: vi.fn(),
    push: vi.fn(),
    isFocused: () => true,
    dispatch: vi.fn(),
    getState: () => ({ key: "stack", routes: [route] }),
  };
  const { host } = await renderWithService(
    <NavigationContext value={navigation as never}>
      <NavigationRouteContext value={route}>
        <WorkspaceFeatureScreen route={route} />
      </NavigationRouteContext>
    </NavigationContext>,
    { scenario: "busy" },
  );
  return { ...navigation, text: host.textContent ?? "" };
}

test("features of other parts of the app give way to their page", async () => {
  const { dispatch, text } = await open({ featureId: "vm-plan", projectId: "prj_seeds" });
  expect(text).toBe("");
  expect(dispatch).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ type: "REPLACE", payload: { name: "PlusManage" }, source: "w" }),
  );
});

test("a feature that has no page here says so", async () => {
  const { dispatch, text } = await open({ featureId: "constructor" });
  expect(text).toContain("Not available on mobile");
  expect(dispatch).not.toHaveBeenCalled();
});

test("a page hands its project on to those that it opens", async () => {
  const { push } = await open({ featureId: "sensitive", projectId: "prj_seeds" });
  await press(byRole("button", "Device permissions"));
  expect(push).toHaveBeenCalledWith("WorkspaceFeature", {
    featureId: "policy",
    projectId: "prj_seeds",
  });
});

test("a project that is still being made isn’t taken for an empty one", async () => {
  const { text } = await open({ featureId: "project", projectId: "prj_barrels" });
  expect(text).toContain("FilesLoading…");
});

test("whoever is sent elsewhere to make a first project finds it on coming back", async () => {
  const { host, settle, services } = await renderWithService(<ProjectPicker onPick={vi.fn()} />);
  expect(host.textContent).toContain("Create a project on desktop or web first.");
  const seeds = { workspace_id: "wsp_mara", name: "Seeds" };
  await settle(() => services.api.call("project.CreateProject", seeds));
  await settle(leaveAndReturn);
  byRole("button", "Seeds");
});
