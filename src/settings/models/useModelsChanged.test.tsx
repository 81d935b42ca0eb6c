/*
 * Checks that a mounted model catalog is loaded again once the function from `useModelsChanged` is
 * called. A small component shows the source of each group as text and calls that function when
 * pressed.
 */
import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { Text } from "react-native";
import { expect, test } from "vitest";
import { useModelCatalog } from "@/data/models/useModelCatalog";
import { useModelsChanged } from "./useModelConfig";

/** Stands for a chat that lies beneath the settings. A press says that something was saved there. */
function Sources() {
  const sources = useModelCatalog("codex").choices?.groups?.map(({ source }) => source);
  return (
    <Text role="button" onPress={useModelsChanged()}>
      {sources?.join(" ")}
    </Text>
  );
}

test("a key that was deleted in the settings is gone from a chat beneath them", async () => {
  const { host, service, settle } = await renderWithService(<Sources />, { scenario: "busy" });
  expect(host.textContent).toContain("user_api_key");
  // Changed directly in the service, so the component can't learn of it before the press.
  service.models.of("usr_mara").keys.all = [];
  await press(byRole("button"));
  await settle();
  // The whole text is compared: the two other sources have to remain, in this order.
  expect(host.textContent).toBe("managed_quota_key user_subscription");
});
