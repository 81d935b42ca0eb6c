import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { silenceResizeObserver } from "@testing/silenceResizeObserver";
import { watchToast } from "@testing/watchToast";
import { expect, test } from "vitest";
import { UsagePriorityScreen } from "../models/UsagePriorityScreen";
import { GeneralScreen } from "../pages/GeneralScreen";

silenceResizeObserver();

const toast = watchToast();

const Stack = createNativeStackNavigator();

test.each([
  {
    page: GeneralScreen,
    control: [
      "radio",
      "Steer, Interrupts the running task so the agent changes course right away.",
    ],
    write: "config.PutConfig",
    // The record is read before it's written.
    read: { operation: "config.GetConfig", skip: 1 },
  },
  {
    page: UsagePriorityScreen,
    control: ["switch", "Move on automatically"],
    write: "account.SetManagedFallback",
    read: { operation: "account.GetModelConfig" },
  },
] as const)(
  "what $write has saved shows in the end, though its reply got lost and then the connection",
  async ({ page, control: [role, name], write, read }) => {
    const { service, advance } = await renderWithService(
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="Page" component={page} />
      </Stack.Navigator>,
      { scenario: "busy" },
    );
    const checked = () => byRole(role, name).getAttribute("aria-checked");
    const before = checked();
    service.trouble.call({ operation: write, cut: true, afterEffect: true, times: 3 });
    service.trouble.call({ ...read, cut: true, times: 100 });
    await press(byRole(role, name));
    expect(checked()).not.toBe(before);
    await advance(10_000);
    expect(toast()).toBe("Couldn’t save. Try again.");
    expect(checked()).toBe(before);
    service.trouble.clear();
    await advance(60_000);
    expect(checked()).not.toBe(before);
  },
);
