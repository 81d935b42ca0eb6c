import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import type { TestApp } from "@testing/testApp";
import { Pressable, Text } from "react-native";
import { expect, onTestFinished, test, vi } from "vitest";
import { useFeedState, useShellFeed } from "../feed/useShellFeed";
import { userAccount } from "./account";
import { useMe, useWorkspaceId } from "./useAccount";
import { useDefaultDelivery } from "./useUserConfig";

const GET_ME = "account.GetMe";
const count = (calls: string[], id: string) => calls.filter((each) => each === id).length;

function Settings() {
  const { data, error, reload, setData } = useMe();
  const rename = () => setData((me) => me && { ...me, display_name: "Mara L." });
  return (
    <>
      <Text>{`[${data?.display_name ?? (error ? "failed" : "-")}]`}</Text>
      <Pressable role="button" aria-label="reload" onPress={reload} />
      <Pressable role="button" aria-label="rename" onPress={rename} />
    </>
  );
}

function Drawer() {
  return `[${useFeedState(useShellFeed(), (state) => state.me?.display_name) ?? "-"}]`;
}

function Chat() {
  return `[${useDefaultDelivery()}]`;
}

const app = (
  <>
    <Settings />
    <Drawer />
  </>
);

test("views, the feed and the configuration share one request; only a page that opens asks anew", async () => {
  const { host, calls, draw, settle } = await renderWithService(
    <>
      {app}
      <Chat />
    </>,
  );
  expect(host.textContent).toBe("[Mara Lindqvist][Mara Lindqvist][queue]");
  await draw(<Chat />);
  await settle();
  expect([count(calls(), GET_ME), count(calls(), "config.GetConfig")]).toEqual([1, 2]);
  await draw(<Settings />);
  expect([count(calls(), GET_ME), host.textContent]).toEqual([2, "[Mara Lindqvist]"]);
});

test("a failure isn’t kept, so a retry asks again", async () => {
  const { host, settle } = await renderWithService(<Settings />, {
    prepare: ({ service }) => service.trouble.call({ operation: GET_ME, code: "FORBIDDEN" }),
  });
  expect(host.textContent).toBe("[failed]");
  await press(byRole("button", "reload"));
  await settle();
  expect(host.textContent).toBe("[Mara Lindqvist]");
});

test("a new name shows everywhere, and a reply that was already on its way doesn’t undo it", async () => {
  const { host, service, settle } = await renderWithService(app);
  service.trouble.call({ operation: GET_ME, hold: true });
  await press(byRole("button", "reload"));
  await settle();
  await press(byRole("button", "rename"));
  await settle(() => service.trouble.release());
  expect(host.textContent).toBe("[Mara L.][Mara L.]");
});

test("the next user starts with nothing of the last one", async () => {
  const { host, service, settle, signIn } = await renderWithService(app);
  service.trouble.call({ operation: GET_ME, hold: true });
  await signIn("usr_jonas");
  expect(host.textContent).toBe("[-][-]");
  await settle(() => service.trouble.release());
  expect(host.textContent).toBe("[Jonas Okafor][Jonas Okafor]");
});

function Workspace() {
  const { data, error } = useWorkspaceId();
  return `${data ?? (error ? "failed" : "-")} `;
}

const workspaces = (...keys: string[]) => keys.map((key) => <Workspace key={key} />);

test("all screens of a user share one question for the workspace; the next user never gets its answer", async () => {
  const operation = "workspace.Get";
  const { host, calls, draw, service, settle, signIn } = await renderWithService(
    workspaces("a", "b"),
    {
      prepare: (app) => app.service.trouble.call({ operation, code: "FORBIDDEN" }),
    },
  );
  expect([calls().length, host.textContent]).toEqual([1, "failed failed "]);
  await draw(workspaces("a", "b", "c"));
  await settle();
  expect([calls().length, host.textContent]).toEqual([2, "wsp_mara wsp_mara wsp_mara "]);

  service.trouble.call({ operation, hold: true });
  await signIn("usr_jonas");
  expect([calls().length, host.textContent]).toEqual([3, "- - - "]);
  await settle(() => service.trouble.release());
  expect(host.textContent).toBe("wsp_jonas wsp_jonas wsp_jonas ");
});

test("the workspace isn’t asked for when the user’s record has named it", async () => {
  const prepare = ({ services }: TestApp) => services.scope.get(userAccount).me();
  const { host, calls } = await renderWithService(<Workspace />, { prepare });
  expect([calls(), host.textContent]).toEqual([[GET_ME], "wsp_mara "]);
});

test("whoever comes back again before the answer is there doesn’t ask for the configuration twice", async () => {
  const visibility = vi.spyOn(document, "visibilityState", "get");
  onTestFinished(() => visibility.mockRestore());
  const operation = "config.GetConfig";
  const { calls, service, settle } = await renderWithService(<Chat />);
  service.trouble.call({ operation, hold: true });
  for (const state of ["hidden", "visible", "hidden", "visible"] as const) {
    visibility.mockReturnValue(state);
    await settle(() => document.dispatchEvent(new Event("visibilitychange")));
  }
  expect(count(calls(), operation)).toBe(2);
  await settle(() => service.trouble.release());
});
