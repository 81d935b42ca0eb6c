import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { leaveAndReturn } from "@testing/showApp";
import { silenceResizeObserver } from "@testing/silenceResizeObserver";
import type { TestApp } from "@testing/testApp";
import { expect, test } from "vitest";
import type { RouteParams, ScreenProps } from "@/common/navigation/routeNames";
import { ModelSheet } from "./ModelSheet";

silenceResizeObserver();

const Stack = createNativeStackNavigator<RouteParams>();

const openSheet = (initialParams: RouteParams["ChatModel"], prepare: (app: TestApp) => unknown) =>
  renderWithService(
    <Stack.Navigator screenOptions={{ headerShown: false }}>
      <Stack.Screen name="ChatModel" initialParams={initialParams}>
        {({ route }) => <ModelSheet route={route as ScreenProps<"ChatModel">["route"]} />}
      </Stack.Screen>
    </Stack.Navigator>,
    { scenario: "busy", prepare },
  );

const checked = () => document.querySelector("[role=radio][aria-checked=true]")?.textContent;

test.each([undefined, "ses_tides"])(
  "who buys the plan on the web can choose it at the return, for session %s",
  async (sessionId) => {
    const { settle, service } = await openSheet({ sessionId, page: "source" }, ({ service }) => {
      service.plan.of("usr_mara").state = "none";
    });
    service.plan.of("usr_mara").state = "active";
    await settle(leaveAndReturn);
    await press(byRole("radio", "PlusIncluded in Plus"));
    expect(byRole("button", "SourcePlus")).toBeDefined();
  },
);

test("a model that is being chosen stays so, whatever the user finds at the return", async () => {
  const { settle, service } = await openSheet(undefined, ({ services }) =>
    services.newSessionPrefs.write("usr_mara", { model: { harness: "pi", model: "glm-6" } }),
  );
  await press(byRole("radio", "DeepSeek V5"));
  expect(checked()).toBe("DeepSeek V5");
  const { planKey } = service.models.of("usr_mara");
  planKey.update({ models: planKey.record.models?.filter((name) => name !== "glm-6") });
  await settle(leaveAndReturn);
  expect(checked()).toBe("DeepSeek V5");
});
