// @vitest-environment jsdom

import { NavigationContext } from "@react-navigation/native";
import { renderWithService } from "@testing/renderWithService";
import { expect, test, vi } from "vitest";
import { SyncScreen } from "./SyncScreen";

test("a conflict that arose during an outage shows once the connection is back", async () => {
  const navigation = {
    ...{ navigate: vi.fn(), setOptions: vi.fn(), isFocused: () => true },
    // Stands in for a subscription: it returns a function because effects call the result to
    // unsubscribe.
    addListener: () => () => {},
  };
  const { service, services, network, advance, host } = await renderWithService(
    <NavigationContext value={navigation as never}>
      <SyncScreen />
    </NavigationContext>,
    { scenario: "busy" },
  );
  // Reads the page anew at each call, so the same check serves before and after the reconnection.
  const shows = () => (host.textContent ?? "").includes("1 conflict in reading-room");
  services.realtime.open();
  await advance(1000);
  // The connection has to drop before the conflict is raised; otherwise the page could learn of it
  // at once, and the first expectation would prove nothing.
  network.online = false;
  const ids = { project_id: "prj_reading_room", sync_folder_id: "fld_reading_room_desk" };
  service.sync.of("usr_mara").raise({ conflict_id: "shelves", path: "plans/shelves.md", ...ids });
  await advance(2000);
  expect(shows()).toBe(false);
  network.online = true;
  await advance(60_000);
  expect(shows()).toBe(true);
});
