/*
 * Runs the entry and ready screens in a native stack against a test service, to check which routes
 * remain after each way out. openLink stacks Home, Chat and Search, then follows the plan's link,
 * which gives way to PlusReady while the computer is being set up; the tests leave from there and
 * compare route names. The last test renders the ready screen alone and moves the poll on with
 * fake timers.
 */
import type { NavigationState } from "@react-navigation/native";
import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { silenceResizeObserver } from "@testing/silenceResizeObserver";
import { expect, onTestFinished, test, vi } from "vitest";
import type { RouteParams, ScreenProps } from "@/common/navigation/routeNames";
import type { Navigation } from "@/common/navigation/useNavigation";
import { PlusEntryScreen } from "./PlusEntryScreen";
import { PlusReadyScreen } from "./PlusReadyScreen";
import { PLUS_POLL_MS } from "./plusView";

silenceResizeObserver();

/**
 * Empty, since these tests look at the names of the routes and not at what the pages show.
 */
const Page = () => null;

const Stack = createNativeStackNavigator<RouteParams>();

/** Opens the plan's link over a chat and a page above it, for somebody whose computer is being set up. */
async function openLink(params?: RouteParams["PlusEntry"]) {
  // The listeners below write into this object. Tests must read seen.routes afresh after a step,
  // because each change of state puts a new array there.
  const seen: { navigation?: Navigation; routes: string[] } = { routes: [] };
  // The names run from the bottom of the stack to the top, so the last one is the page in view.
  const listen = ({ data: { state } }: { data: { state: NavigationState } }) => {
    seen.routes = state.routes.map(({ name }) => name);
  };
  const app = await renderWithService(
    <Stack.Navigator
      screenListeners={({ navigation }) => {
        // Kept so that a test can navigate from outside the components.
        seen.navigation = navigation as Navigation;
        return { state: listen as never };
      }}
    >
      <Stack.Screen name="Home" component={Page} />
      <Stack.Screen name="Chat" component={Page} />
      <Stack.Screen name="Search" component={Page} />
      <Stack.Screen name="NewSession" component={Page} />
      <Stack.Screen name="PlusManage" component={Page} />
      <Stack.Screen name="PlusEntry">
        {({ route }) => <PlusEntryScreen route={route as ScreenProps<"PlusEntry">["route"]} />}
      </Stack.Screen>
      <Stack.Screen name="PlusReady">
        {({ route }) => <PlusReadyScreen route={route as ScreenProps<"PlusReady">["route"]} />}
      </Stack.Screen>
    </Stack.Navigator>,
    {
      scenario: "busy",
      userId: "usr_leila",
      // The setup goes no further than reserving, so the ready screen stays in its waiting form
      // and its buttons offer a way out.
      prepare: ({ service }) => service.plan.of("usr_leila").setUp({ until: "reserving" }),
    },
  );
  // Each step settles before the next, so that the pages pile up in this order.
  await app.settle(() => seen.navigation?.navigate("Chat", { sessionId: "ses_waits" }));
  await app.settle(() => seen.navigation?.navigate("Search"));
  await app.settle(() => seen.navigation?.navigate("PlusEntry", params));
  // PlusEntry is missing because it was replaced and not covered, so going back can't land on it.
  expect(seen.routes).toEqual(["Home", "Chat", "Search", "PlusReady"]);
  return { ...app, seen };
}

// The link names the session that Chat already shows. Search and PlusReady are taken off above it,
// and no second Chat is pushed.
test("the way back to the waiting chat leaves it in the stack once", async () => {
  const { seen } = await openLink({ sessionId: "ses_waits" });
  await press(byRole("button", "Back to your task"));
  expect(seen.routes).toEqual(["Home", "Chat"]);
});

// A plain step back would stop at Search; with a waiting task it has to end at the chat, just as
// the button does.
test("going back does the same", async () => {
  const { seen, settle } = await openLink({ sessionId: "ses_waits" });
  await settle(() => seen.navigation?.goBack());
  expect(seen.routes).toEqual(["Home", "Chat"]);
});

// With no session in the link nothing beneath is removed: NewSession is swapped in for PlusReady,
// and Chat and Search stay.
test("without a task that waits, a new one takes the page's place", async () => {
  const { seen } = await openLink();
  await press(byRole("button", "Write a task meanwhile"));
  expect(seen.routes).toEqual(["Home", "Chat", "Search", "NewSession"]);
});

test("while the plan can’t be loaded, Retry stays through each new try", async () => {
  // Just the interval functions are faked; timeouts and promises go on as usual.
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval"] });
  // Registered at once, so that the real timers return even if an expectation below fails.
  onTestFinished(() => void vi.useRealTimers());
  const operation = "billing.GetSubscription";
  const { host, service, settle } = await renderWithService(
    <Stack.Navigator>
      <Stack.Screen name="PlusReady">
        {({ route }) => <PlusReadyScreen route={route as ScreenProps<"PlusReady">["route"]} />}
      </Stack.Screen>
    </Stack.Navigator>,
    {
      scenario: "busy",
      prepare({ service }) {
        // Two troubles for one operation: the first makes a call fail, the second keeps a call
        // without an answer. That gives a failure on the page followed by a new try that hangs.
        service.trouble.call({ operation, code: "FORBIDDEN" });
        service.trouble.call({ operation, hold: true });
      },
    },
  );
  expect(host.textContent).toContain("Retry");
  // One interval later the poll has asked again and is held. Retry must still be there, and must
  // not have given way to the loading state.
  await settle(() => vi.advanceTimersByTime(PLUS_POLL_MS));
  expect(host.textContent).toContain("Retry");
  // With the troubles gone the held call can be answered, and the page moves on to the finished
  // plan.
  await settle(() => service.trouble.clear());
  expect(host.textContent).toContain("Plus is on");
});
