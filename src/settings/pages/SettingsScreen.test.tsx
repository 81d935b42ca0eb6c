/*
 * Renders the settings home against the local service and checks that a plan read earlier stays
 * visible while the page's own read of it is held back.
 */
import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { renderWithService } from "@testing/renderWithService";
import { silenceResizeObserver } from "@testing/silenceResizeObserver";
import { expect, test } from "vitest";
import { shellFeed } from "@/data/feed/shellFeed";
import { SettingsScreen } from "./SettingsScreen";

silenceResizeObserver();

const Stack = createNativeStackNavigator();

test("the plan that home has read keeps its place until it is read again", async () => {
  const { host, service, settle } = await renderWithService(
    <Stack.Navigator>
      <Stack.Screen name="SettingsHome" component={SettingsScreen} />
    </Stack.Navigator>,
    {
      scenario: "busy",
      // The feed has to be read before billing.GetSubscription is held, or there would be no
      // earlier plan to show.
      async prepare({ services, service, clock }) {
        await services.scope.get(shellFeed).refresh();
        await clock.settle();
        service.trouble.call({ operation: "billing.GetSubscription", hold: true });
      },
    },
  );
  expect(host.textContent).toContain("Cloud computer online · Frankfurt");
  // The plan ends while the call is held, so the answer let through next differs from the
  // remembered one and must replace it.
  service.plan.of("usr_mara").end();
  await settle(() => service.trouble.clear());
  expect(host.textContent).not.toContain("Cloud computer online");
});
