import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { silenceResizeObserver } from "@testing/silenceResizeObserver";
import { act } from "react";
import { afterEach, expect, test, vi } from "vitest";
import { splitByoks } from "./modelSources";
import { PlusModelsScreen } from "./PlusModelsScreen";

silenceResizeObserver();

afterEach(() => {
  // The toast is the app's, and would stand in the next test.
  act(() => vi.runOnlyPendingTimers());
  vi.useRealTimers();
});

const Stack = createNativeStackNavigator();

function openPage() {
  // The toast's own time; the rest of the app has a clock of its own here.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  return renderWithService(
    <Stack.Navigator screenOptions={{ headerShown: false }}>
      <Stack.Screen name="PlusModels" component={PlusModelsScreen} />
    </Stack.Navigator>,
    { scenario: "busy" },
  );
}

test("of two quick removals the first one’s failure is read before the second one’s success", async () => {
  const { service, settle } = await openPage();
  service.trouble.call({ operation: "account.UpdateByok", code: "INTERNAL" });
  await press(byRole("button", "Remove model gpt-6-mini"));
  await press(byRole("button", "Remove model glm-6"));
  await settle();
  expect(byRole("alert").textContent).toBe("Couldn’t save. Try again.");
  await act(async () => vi.runOnlyPendingTimers());
  expect(byRole("alert").textContent).toBe("Removed model glm-6");
});

test("a model that was removed on another device stays removed", async () => {
  const { services, settle } = await openPage();
  const planKey = async () => splitByoks(await services.api.call("account.GetModelConfig")).managed;
  const { byok_id = "", models = [] } = (await planKey()) ?? {};
  const left = models.filter((model) => model !== "glm-6");
  await services.api.call("account.UpdateByok", { byok_id, models: left });
  await press(byRole("button", "Remove model gpt-6-mini"));
  await settle();
  expect((await planKey())?.models).toEqual(left.filter((model) => model !== "gpt-6-mini"));
});
