/*
 * Renders the usage priority screen in a native stack over a simulated service and presses its
 * switch for moving on automatically. One test gives the user no keys, the other holds a save
 * open. What the switch shows is compared with what the service has stored, or with the number of
 * calls made.
 */
import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { silenceResizeObserver } from "@testing/silenceResizeObserver";
import { expect, test } from "vitest";
import { UsagePriorityScreen } from "./UsagePriorityScreen";

silenceResizeObserver();

const Stack = createNativeStackNavigator();

const page = (
  <Stack.Navigator screenOptions={{ headerShown: false }}>
    <Stack.Screen name="UsagePriority" component={UsagePriorityScreen} />
  </Stack.Navigator>
);

/**
 * Looked up anew at each use, so a replaced element is never asked for its old state.
 */
const moveOn = () => byRole("switch", "Move on automatically");

test("turns can't move on by themselves without a key of the user's own, whatever is stored", async () => {
  const { host, service, settle } = await renderWithService(page, {
    scenario: "busy",
    // The stored value stays on while the keys are emptied: the switch has to read off all the
    // same.
    prepare({ service }) {
      const models = service.models.of("usr_mara");
      models.keys.all = [];
      models.fallback = true;
    },
  });
  expect(moveOn().getAttribute("aria-checked")).toBe("false");
  expect(host.textContent).toContain("Add an API key to use this.");
  await press(moveOn());
  await settle();
  expect(service.models.of("usr_mara").fallback).toBe(true);
});

test("a second press while the first is being saved changes nothing", async () => {
  const { service, settle, calls } = await renderWithService(page, { scenario: "busy" });
  const operation = "account.SetManagedFallback";
  // The reply is held back until `release`, so the second press falls within the first save.
  service.trouble.call({ operation, hold: true });
  await press(moveOn());
  expect(moveOn().getAttribute("aria-checked")).toBe("true");
  // Counted after the first press, so neither the second one nor the end of the save may add a
  // call.
  const before = calls().length;
  await press(moveOn());
  service.trouble.release();
  await settle();
  expect(calls().length).toBe(before);
  expect(moveOn().getAttribute("aria-checked")).toBe("true");
});
