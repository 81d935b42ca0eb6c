import { byRole, press, render } from "@testing/render";
import { scriptedAuth } from "@testing/scriptedAuth";
import { act } from "react";
import { Pressable, Text } from "react-native";
import { SafeAreaProvider } from "react-native-safe-area-context";
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from "vitest";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import type { RouteRecord } from "@/common/navigation/routeNames";
import { useNavigation } from "@/common/navigation/useNavigation";
import { layerRegistry } from "@/design";
import { setLocale } from "@/i18n/locale";
import { t } from "@/i18n/t";
import { type Services, signedInService } from "@/services/services";
import { createSignedInScope } from "@/services/signedInScope";
import { ServicesProvider, useServices, useSignedInService } from "@/services/useServices";
import { RootNavigator } from "./RootNavigator";
import { viewing } from "./viewing";

// The stack measures its window, which a page without a layout can't.
class SilentObserver {
  observe() {}
  unobserve() {}
  disconnect() {}
}
beforeAll(() => void vi.stubGlobal("ResizeObserver", SilentObserver));
afterAll(() => void vi.unstubAllGlobals());

/** The users for whom a feed was made, and those for whom home was drawn. */
const made: (string | null)[] = [];
const drawn = new Set<string | null>();

/** As the stores that home shows do, it changes when the user goes. */
const shown = createStore(() => ({ cleared: 0 }));

const feed = signedInService({
  create: ({ platform }) => made.push(platform.auth.userId()),
  clear: () => shown.setState(({ cleared }) => ({ cleared: cleared + 1 })),
});

function Home() {
  const navigation = useNavigation();
  useSignedInService(feed);
  useStore(shown);
  drawn.add(useServices().platform.auth.userId());
  return (
    <Pressable role="button" onPress={() => navigation.navigate("Chat", { sessionId: "s1" })}>
      <Text>Chat</Text>
    </Pressable>
  );
}

function Chat() {
  const navigation = useNavigation();
  return (
    <Pressable role="button" onPress={() => navigation.navigate("Search")}>
      <Text>Find</Text>
    </Pressable>
  );
}

const Login = () => <Text>Who are you?</Text>;
const Search = () => <Text>Results</Text>;

const routes: RouteRecord[] = [
  { name: "Login", getComponent: () => Login, options: {}, signedOut: true },
  { name: "Home", getComponent: () => Home, options: { headerShown: false }, path: "" },
  { name: "Chat", getComponent: () => Chat, options: () => ({ title: t("Sessions") }) },
  {
    name: "Search",
    getComponent: () => Search,
    options: { headerShown: false, presentation: "formSheet" },
  },
];

async function start() {
  onTestFinished(() => {
    setLocale("en");
    layerRegistry.setLayerState({ routes: [] });
  });
  const auth = scriptedAuth(null);
  const scope = createSignedInScope<Services>(() => services, auth);
  const services = { platform: { auth }, scope } as unknown as Services;
  const { host } = await render(
    <SafeAreaProvider>
      <ServicesProvider value={services}>
        <RootNavigator routes={routes} />
      </ServicesProvider>
    </SafeAreaProvider>,
  );
  return { host, signIn: (user: string | null) => act(async () => auth.change(user)) };
}

test("screens go with their user, and none is drawn for nobody", async () => {
  const { host, signIn } = await start();
  expect(host.textContent).toContain("Who are you?");
  await signIn("ada");
  await press(byRole("button", "Chat"));
  await signIn(null);
  expect(host.textContent).toContain("Who are you?");
  await signIn("bob");
  expect(host.textContent).toBe("Chat");
  expect([made, [...drawn]]).toEqual([
    ["ada", "bob"],
    ["ada", "bob"],
  ]);
});

test("headers follow the language, and the registries the screen on show", async () => {
  const { host, signIn } = await start();
  await signIn("ada");
  await press(byRole("button", "Chat"));
  expect(viewing.getViewingSessionId()).toBe("s1");
  expect(host.textContent).toContain("Sessions");
  await act(async () => setLocale("zh-CN"));
  expect(host.textContent).toContain("会话");
  await press(byRole("button", "Find"));
  expect(layerRegistry.getTopLayer()).toMatch(/^Search/);
  expect(viewing.getViewingSessionId()).toBeNull();
});
