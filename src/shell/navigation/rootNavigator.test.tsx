/*
 * Renders the root navigator with scripted sign-ins and checks what is drawn, what is reported and
 * where the ways out lead. Two tests walk through small screens by their buttons; the others use a
 * table in which one screen, or the options of one route, throws. `start` builds the services and
 * registers the cleanup. `startFaulty` sets the fault and the address before it calls `start`,
 * since the first render depends on both. The records of users and the fault are shared by the
 * whole module.
 */
import { byRole, press, render } from "@testing/render";
import { scriptedAuth } from "@testing/scriptedAuth";
import { silenceResizeObserver } from "@testing/silenceResizeObserver";
import { act } from "react";
import { Pressable, Text } from "react-native";
import { SafeAreaProvider } from "react-native-safe-area-context";
import { expect, onTestFinished, test, vi } from "vitest";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import type { RouteName, RouteRecord, ScreenProps } from "@/common/navigation/routeNames";
import { useNavigation } from "@/common/navigation/useNavigation";
import { viewing } from "@/common/navigation/viewing";
import { layerRegistry } from "@/design";
import { setLocale } from "@/i18n/locale";
import { t } from "@/i18n/t";
import { report } from "@/services/platform/report";
import { type Services, signedInService } from "@/services/services";
import { bindScopeToAuth, createSignedInScope } from "@/services/signedInScope";
import { ServicesProvider, useServices, useSignedInService } from "@/services/useServices";
import { RootNavigator } from "./RootNavigator";
import { rootNavigation } from "./rootNavigation";
import { SettingsStack } from "./SettingsStack";

silenceResizeObserver();

/** The users for whom a feed was made, and those for whom home was drawn. */
const made: (string | null)[] = [];
const drawn = new Set<string | null>();

/** As the stores that home shows do, it changes when the user goes. */
const shown = createStore(() => ({ cleared: 0 }));

/**
 * `create` notes who is signed in when the feed is made, so one made for nobody would show up as
 * null. `clear` changes a store that Home listens to, so a Home still mounted at that moment would
 * be drawn again.
 */
const feed = signedInService({
  create: ({ platform }) => made.push(platform.auth.userId()),
  clear: () => shown.setState(({ cleared }) => ({ cleared: cleared + 1 })),
});

function Home() {
  const navigation = useNavigation();
  useSignedInService(feed);
  useStore(shown);
  // Noted at each render, so a single one after the sign-out would leave null in the set.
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

/**
 * Chat's options are a function, so `t` can run again after a change of language. A plain object
 * would keep the title from when this table was built.
 */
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

async function start(table = routes, user: string | null = null) {
  // Language, address and layers outlive a render, so they are put back for the next test.
  onTestFinished(() => {
    setLocale("en");
    history.replaceState(null, "", "/");
    layerRegistry.setLayerState({ routes: [] });
  });
  const auth = scriptedAuth(user);
  // Scope and services refer to each other. The function puts off reading `services`, which is
  // declared below; calling it before that line has run would throw.
  const scope = createSignedInScope<Services>(() => services, auth);
  bindScopeToAuth(scope, auth);
  const services = { platform: { auth }, scope } as unknown as Services;
  const { host } = await render(
    <SafeAreaProvider>
      <ServicesProvider value={services}>
        <RootNavigator routes={table} />
      </ServicesProvider>
    </SafeAreaProvider>,
  );
  // `act` lets React finish the updates that the change sets off before the test goes on.
  return { host, signIn: (user: string | null) => act(async () => auth.change(user)) };
}

test("screens go with their user, and none is drawn for nobody", async () => {
  const { host, signIn } = await start();
  expect(host.textContent).toContain("Who are you?");
  await signIn("ada");
  await press(byRole("button", "Chat"));
  // Ada leaves while Chat lies above Home, so both screens have to go.
  await signIn(null);
  expect(host.textContent).toContain("Who are you?");
  await signIn("bob");
  // This is the label of Home's button. Had ada's chat been kept for bob, the text would contain
  // "Find".
  expect(host.textContent).toBe("Chat");
  // Neither record is ever emptied, so this holds only as long as no earlier test signs a user in
  // with these routes.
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
  // Chat stays open here, so its header has to change in place.
  await act(async () => setLocale("zh-CN"));
  expect(host.textContent).toContain("会话");
  await press(byRole("button", "Find"));
  // The sheet is now the top layer, and the chat beneath it no longer counts as viewed.
  expect(layerRegistry.getTopLayer()).toMatch(/^Search/);
  expect(viewing.getViewingSessionId()).toBeNull();
});

const FAILED = "This page couldn’t be shown";

/** The route whose screen throws, or whose options do. */
let fault: { screen?: RouteName; options?: RouteName } = {};

/**
 * The text names the route, so a test can tell which page was really drawn.
 */
function Page({ route }: ScreenProps) {
  if (fault.screen === route.name) throw new TypeError("engine's words");
  return <Text>{`At ${route.name}.`}</Text>;
}

/**
 * The options are a function, so `fault` is read when they are asked for and not when the table is
 * built, which is before any test has set it.
 */
const row = (name: RouteName, path?: string, options = {}) =>
  ({
    name,
    path,
    getComponent: () => Page,
    options() {
      if (fault.options === name) throw new TypeError("engine's words");
      return { headerShown: false, ...options };
    },
  }) as RouteRecord;

/**
 * The inner pages are made by `row` too, so a fault can name a page inside the settings.
 */
const Settings = ({ route }: ScreenProps<"Settings">) => (
  <SettingsStack route={route} pages={[row("SettingsHome"), row("SettingsGeneral")]} />
);

const faultyRoutes: RouteRecord[] = [
  { ...row("Login"), signedOut: true },
  row("Home", ""),
  row("Sessions", "sessions"),
  row("Search", "search", { presentation: "formSheet" }),
  row("Drawer", "drawer", { presentation: "transparentModal" }),
  {
    name: "Settings",
    getComponent: () => Settings,
    options: { headerShown: false },
    path: {
      path: "settings",
      initialRouteName: "SettingsHome",
      screens: { SettingsGeneral: "general" },
    },
  },
];

async function startFaulty(address: string, given: typeof fault) {
  // This spy only listens and lets the calls through, while `console.error` is silenced, since
  // React prints the errors it catches there.
  const thrown = vi.spyOn(report, "thrown");
  const printed = vi.spyOn(console, "error").mockImplementation(() => {});
  onTestFinished(() => {
    thrown.mockRestore();
    printed.mockRestore();
  });
  fault = given;
  // Set before the render, so the navigator starts from this address as it would on a page load.
  history.replaceState(null, "", address);
  const { host, signIn } = await start(faultyRoutes, "ada");
  return { host, signIn, reported: () => thrown.mock.calls.map(([where]) => where) };
}

// A row holds the screen that throws, its address, the button that leads out and the screen it
// leads to. SettingsGeneral goes back to SettingsHome, which `initialRouteName` puts beneath it.
// Home has nothing beneath it, so its way out is Settings.
test.each<[RouteName, string, string, RouteName]>([
  ["Sessions", "/sessions", "Back", "Home"],
  ["Search", "/search", "Close", "Home"],
  ["Drawer", "/drawer", "Back", "Home"],
  ["SettingsHome", "/settings", "Back", "Home"],
  ["SettingsGeneral", "/settings/general", "Back", "SettingsHome"],
  ["Home", "/", "Settings", "SettingsHome"],
])("%s throws: it is reported, and there is a way out", async (name, address, way, next) => {
  const { host, reported } = await startFaulty(address, { screen: name });
  expect(host.textContent).toContain(FAILED);
  expect(host.textContent).not.toContain("engine's words");
  // The whole list is compared, so a second report of the same error would fail.
  expect(reported()).toEqual([`screen ${name}`]);
  await press(byRole("button", way));
  expect(rootNavigation.getCurrentRoute()?.name).toBe(next);
  expect(host.textContent).toContain(`At ${next}.`);
});

test("options that throw at the app's address: Retry starts at home", async () => {
  const { host, reported } = await startFaulty("/sessions", { options: "Sessions" });
  expect(host.textContent).toContain(FAILED);
  // Options are read outside of any screen, so the report names the navigator and not Sessions.
  expect(reported()).toEqual(["navigator"]);
  await press(byRole("button", "Retry"));
  // The fault is still set, so opening "/sessions" again would fail again. Both the page and the
  // address must have moved to home.
  expect([host.textContent, location.pathname]).toEqual(["At Home.", "/"]);
});

test("options that throw: a sign-out leads to the login screen, and from there home", async () => {
  const { host, signIn } = await startFaulty("/sessions", { options: "Sessions" });
  await signIn(null);
  expect(host.textContent).toBe("At Login.");
  // The options of Sessions would throw for bob too, so reaching Home shows that the old address
  // isn't taken up again.
  await signIn("bob");
  expect(host.textContent).toBe("At Home.");
});
