import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { silenceResizeObserver } from "@testing/silenceResizeObserver";
import { Pressable, Text } from "react-native";
import { expect, onTestFinished, test, vi } from "vitest";
import type { RouteParams, ScreenProps } from "@/common/navigation/routeNames";
import { useNavigation } from "@/common/navigation/useNavigation";
import { NewProjectScreen } from "./NewProjectScreen";
import { ProjectScreen } from "./ProjectScreen";

silenceResizeObserver();

const Stack = createNativeStackNavigator<RouteParams>();

/** Stands for the sheet that asks for a project. */
function NewSession({ route }: { route: { params?: object } }) {
  const navigation = useNavigation();
  return (
    <Pressable
      role="button"
      onPress={() => navigation.navigate("NewProject", { step: "github", returnTo: "NewSession" })}
    >
      <Text>{JSON.stringify(route.params)}</Text>
    </Pressable>
  );
}

test("the project goes back to the new-session sheet, which keeps what it was opened with", async () => {
  const { host, settle } = await renderWithService(
    <Stack.Navigator screenOptions={{ headerShown: false }}>
      <Stack.Screen name="NewSession" component={NewSession} initialParams={{ text: "Count" }} />
      <Stack.Screen name="NewProject">
        {({ route }) => <NewProjectScreen route={route as ScreenProps<"NewProject">["route"]} />}
      </Stack.Screen>
    </Stack.Navigator>,
    { scenario: "busy" },
  );
  await press(byRole("button"));
  await settle();
  const repo = [...host.querySelectorAll("[role=button]")].find((one) =>
    one.textContent?.startsWith("Tide-Clock"),
  );
  expect(repo).toBeDefined();
  if (repo) await press(repo);
  await settle();
  expect(host.textContent).toBe('{"text":"Count","projectId":"prj_tides","picked":true}');
});

test.each([
  ["published", "barrels.csv", "barrels.csv"],
  ["failed", undefined, "This project couldn’t be created"],
])("a project that is being made doesn’t seem empty until it is %s", async (state, file, text) => {
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval"] });
  onTestFinished(() => void vi.useRealTimers());
  const projectId = "prj_barrels";
  const { host, settle, service, calls } = await renderWithService(
    <Stack.Navigator>
      <Stack.Screen name="Project" component={ProjectScreen} initialParams={{ projectId }} />
    </Stack.Navigator>,
    { scenario: "busy" },
  );
  const wait = () => settle(() => vi.advanceTimersByTime(5000));
  await wait();
  expect(host.textContent).toMatch(/Main branch.*Loading….*Export project.*Files.*Loading…/);
  const project = service.projects.get("usr_mara", projectId);
  if (file) project.files.write(file, "");
  project.change({ state });
  await wait();
  expect(host.textContent).toContain(text);
  const asked = calls().length;
  await wait();
  expect(calls()).toHaveLength(asked);
});
