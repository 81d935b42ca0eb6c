import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { silenceResizeObserver } from "@testing/silenceResizeObserver";
import { Pressable, Text } from "react-native";
import { expect, test } from "vitest";
import type { RouteParams, ScreenProps } from "@/common/navigation/routeNames";
import { useNavigation } from "@/common/navigation/useNavigation";
import { NewProjectScreen } from "./NewProjectScreen";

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
