import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { byRole, press, type } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { silenceResizeObserver } from "@testing/silenceResizeObserver";
import type { ComponentType, ReactNode } from "react";
import { expect, onTestFinished, test, vi } from "vitest";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { DEVICE_POLL_MS } from "@/data/account/machines";
import { DiffScreen } from "./changes/DiffScreen";
import { PanelScreen } from "./PanelScreen";

silenceResizeObserver();

const Stack = createNativeStackNavigator();

function pageOf<Name extends "Diff" | "ChatPanel">(
  name: Name,
  screen: ComponentType<ScreenProps<Name>>,
  params: ScreenProps<Name>["route"]["params"],
) {
  return (
    <Stack.Navigator screenOptions={{ headerShown: false }}>
      <Stack.Screen name={name} component={screen as ComponentType} initialParams={params} />
    </Stack.Navigator>
  );
}

const open = (page: ReactNode) => renderWithService(page, { scenario: "busy" });

test("the panel chooses its tab only once it knows which ones the session has", async () => {
  // Nothing has loaded the session yet, as after a reload of its chat.
  await open(pageOf("ChatPanel", PanelScreen, { sessionId: "ses_tides" }));
  expect(byRole("tab", "Changes").getAttribute("aria-selected")).toBe("true");
});

test("a session’s panel opens again on its side chat, which is known of later than the other tabs", async () => {
  const panel = await open(pageOf("ChatPanel", PanelScreen, { sessionId: "ses_tides" }));
  await press(byRole("tab", "Side chat"));
  await panel.draw(null);
  await panel.draw(pageOf("ChatPanel", PanelScreen, { sessionId: "ses_tides" }));
  await panel.settle();
  expect(byRole("tab", "Side chat").getAttribute("aria-selected")).toBe("true");
});

test("a file that the panel’s side chat names opens in the panel, each time", async () => {
  const { host, service, settle, advance } = await open(
    pageOf("ChatPanel", PanelScreen, { sessionId: "ses_seeds" }),
  );
  const { files } = service.projects.get("usr_mara", "prj_seeds");
  files.write("notes/100% full jars.txt", "Blue lake bean");
  // The side chat repeats what the agent said last.
  const said = { role: "assistant", text: "See [the list](file:notes/100%25%20full%20jars.txt)." };
  service.sessions.append(service.sessions.get("usr_mara", "ses_seeds"), "message", said);
  await press(byRole("tab", "Side chat"));
  await settle();
  await type(host.querySelector("textarea") as HTMLTextAreaElement, "What did it say?");
  await press(byRole("button", "Send side chat"));
  await advance(60_000);
  for (let presses = 0; presses < 2; presses += 1) {
    await press(byRole("tab", "Side chat"));
    await settle();
    await press(byRole("link", "the list"));
    await settle();
    expect(host.textContent).toContain("Blue lake bean");
  }
});

test("changes open as a sheet of their own: all of them, or the last turn's", async () => {
  const sheet = { sessionId: "ses_seeds", file: "site/index.html" };
  const { host, service, settle } = await open(pageOf("Diff", DiffScreen, sheet));
  expect(host.textContent).toMatch(/6 files {2}\+\d+ −\d+/);
  expect(host.textContent).toContain('+    <main id="jars"></main>');
  service.trouble.call({ operation: "project.SessionDiff", status: 500 });
  await press(byRole("radio", "Last turn"));
  await settle();
  // What was there stays, since there is nothing better.
  expect(host.textContent).toContain("6 files");
  await press(byRole("radio", "All uncommitted"));
  await press(byRole("radio", "Last turn"));
  await settle();
  expect(host.textContent).toMatch(/1 file {2}\+\d+ −\d+/);
});

test("the browser finds the session's ports after an outage, and those of later", async () => {
  const panel = await open(pageOf("ChatPanel", PanelScreen, { sessionId: "ses_seeds" }));
  const { host, network, service, services, advance, settle } = panel;
  network.online = false;
  await press(byRole("tab", "Browser"));
  await advance(5000);
  expect(host.textContent).toContain("Network connection failed");
  services.realtime.open();
  network.online = true;
  await advance(60_000);
  await settle();
  expect(host.textContent).toContain("Catalogue");
  expect(host.querySelector("iframe")?.src).toContain("access_token");
  const server = { project_id: "prj_seeds", session_id: "ses_seeds", process: "node" };
  for (const port of [3000, 3001]) service.previews.serve({ ...server, port, folder: "site" });
  await settle();
  expect(host.textContent).toContain("Colour cardsnode :3000node :3001");
});

test("while its computer starts there is nothing to preview, and then its site opens by itself", async () => {
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval"] });
  onTestFinished(() => void vi.useRealTimers());
  const panel = await open(pageOf("ChatPanel", PanelScreen, { sessionId: "ses_seeds" }));
  const { host, service, settle } = panel;
  const { computer } = service.plan.of("usr_mara");
  computer.state = "provisioning";
  await press(byRole("tab", "Browser"));
  await settle();
  expect(host.textContent).toContain("Nothing to preview yet");
  computer.state = "running";
  await settle(() => vi.advanceTimersByTime(DEVICE_POLL_MS));
  expect(host.textContent).toContain("Catalogue");
});

test.each([
  ["changes", "No changes yet"],
  ["files", "No files"],
])("the tab “%s” shows what the agent makes after it was opened", async (tab, nothing) => {
  const params = { sessionId: "ses_new", tab };
  const record = { session_id: params.sessionId, project_id: "prj_new", standalone: false };
  const { host, services, service, settle, calls } = await renderWithService(
    pageOf("ChatPanel", PanelScreen, params),
    {
      prepare: ({ service }) => {
        service.projects.add("usr_mara", {
          project_id: "prj_new",
          name: "New",
          state: "published",
        });
        service.sessions.add("usr_mara", { ...record, state: "running" });
      },
    },
  );
  await settle(() => services.realtime.open());
  expect(host.textContent).toContain(nothing);
  const session = service.sessions.get("usr_mara", params.sessionId);
  const { files } = service.projects.get("usr_mara", "prj_new");
  files.write("jars.csv", "jar,bean", { sessionId: session.id, runId: "run_1" });
  const before = calls().length;
  await settle(() => service.sessions.change(session, { state: "idle" }));
  expect(host.textContent).toContain("jars.csv");
  expect(calls().slice(before)).toHaveLength(1);
});

test("an empty file says so", async () => {
  const { host, service, settle } = await open(
    pageOf("ChatPanel", PanelScreen, {
      sessionId: "ses_seeds",
    }),
  );
  service.projects.get("usr_mara", "prj_seeds").files.write("cards/blank.txt", "");
  for (const [role, name] of [
    ["tab", "Files"],
    ["button", "cards"],
    ["button", "blank.txt"],
  ] as const) {
    await press(byRole(role, name));
    await settle();
  }
  expect(host.textContent).toContain("The file is empty");
});

test("a picture stands on the panel’s own ground, a page on the white that it expects", async () => {
  const files = { sessionId: "ses_seeds", tab: "files" } as const;
  const groundOf = async (focus: string) => {
    const { host, settle } = await open(pageOf("ChatPanel", PanelScreen, { ...files, focus }));
    if (focus.endsWith(".html")) await press(byRole("button", "Preview"));
    await settle();
    return host.querySelector("iframe")?.style.background;
  };
  expect(await groundOf("site/index.html")).toBe("white");
  expect(await groundOf("site/photos/jar-088.png")).toMatch(/^rgb/);
});
