import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { silenceResizeObserver } from "@testing/silenceResizeObserver";
import { act } from "react";
import { Pressable, Text } from "react-native";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { useDesk } from "./useDesk";

silenceResizeObserver();

beforeEach(() => {
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval", "Date"] });
});
afterEach(() => {
  vi.useRealTimers();
});

function Desk() {
  const desk = useDesk();
  return (
    <>
      <Text>
        {`${desk.phase}${desk.frame ? " with a picture" : ""}${desk.controlling ? " in control" : ""}`}
      </Text>
      <Pressable role="button" aria-label="retry" onPress={desk.retry} />
      <Pressable role="button" aria-label="take" onPress={() => void desk.take()} />
      <Pressable role="button" aria-label="pause" onPress={() => desk.pauseSnapshots(true)} />
    </>
  );
}

const Stack = createNativeStackNavigator<{ Desk: undefined; Page: undefined }>();

/** With a page that can cover it. */
const Coverable = () => (
  <Stack.Navigator>
    <Stack.Screen name="Desk">
      {({ navigation }) => (
        <>
          <Desk />
          <Pressable role="button" aria-label="cover" onPress={() => navigation.navigate("Page")} />
        </>
      )}
    </Stack.Screen>
    <Stack.Screen name="Page">{() => null}</Stack.Screen>
  </Stack.Navigator>
);

const SNAPSHOT = "preview.GetDesktopSnapshot";
const STATUS = "preview.GetDesktopStatus";
const ENVIRONMENT = "lifecycle.GetEnvironment";

async function open(options?: Parameters<typeof renderWithService>[1]) {
  const page = await renderWithService(<Desk />, { scenario: "busy", ...options });
  let heard = page.calls().length;
  return {
    ...page,
    shows: () => page.host.firstChild?.textContent,
    /** Which operations were called in the seconds that pass now, each as often. */
    async wait(seconds: number) {
      heard = page.calls().length;
      for (let second = 0; second < seconds; second += 1) {
        await act(async () => vi.advanceTimersByTime(1000));
        await page.settle();
      }
      return page.calls().slice(heard).sort();
    },
  };
}

test("a desktop that is up costs a snapshot every 10 seconds, and none while it shows live", async () => {
  const { shows, wait, draw, service, services, settle, calls } = await open();
  expect(shows()).toBe("ok with a picture");
  expect(await wait(30)).toEqual([SNAPSHOT, SNAPSHOT, SNAPSHOT, STATUS]);
  await press(byRole("button", "pause"));
  expect(await wait(30)).toEqual([STATUS]);

  await draw(<Coverable />);
  await settle();
  await press(byRole("button", "cover"));
  await settle();
  expect(await wait(30)).toEqual([]);

  // Who controls it is told at any time.
  services.realtime.subscribeProjects(["prj_seeds"]);
  await settle();
  const before = calls().length;
  await settle(() => service.hub.tellUser("usr_mara", "desktop.control_changed", {}));
  expect(calls().slice(before)).toEqual([STATUS]);
});

test("a desktop in trouble is asked for every 5 seconds until it is back", async () => {
  const { shows, wait, service } = await open();
  service.trouble.call({ operation: SNAPSHOT, status: 503 });
  await wait(10);
  expect(shows()).toBe("reconn with a picture");
  expect(await wait(5)).toEqual([ENVIRONMENT, SNAPSHOT, STATUS]);
  expect(shows()).toBe("ok with a picture");
});

test.each([
  ["off", "retained", 1],
  ["none", "deleted", 1],
  ["prep", "provisioning", 6],
])("a desktop that is “%s” shows up once its computer runs", async (phase, state, asked) => {
  const { shows, wait, service } = await open({
    prepare({ service }) {
      service.plan.of("usr_mara").computer.state = state;
    },
  });
  expect(shows()).toBe(phase);
  // Of a computer that doesn't run nothing else is worth asking.
  expect(await wait(30)).toEqual(Array(asked).fill(ENVIRONMENT));
  service.plan.of("usr_mara").computer.state = "running";
  await wait(30);
  expect(shows()).toBe("ok with a picture");
});

test("a start that takes longer than two minutes is called long", async () => {
  const { shows, wait } = await open({
    prepare({ service }) {
      service.plan.of("usr_mara").computer.state = "provisioning";
    },
  });
  await wait(125);
  expect(shows()).toBe("late");
});

test("control is this device's, also if the first reply to its request got lost", async () => {
  const { shows, settle, service, advance } = await open();
  service.trouble.call({ operation: "preview.OpenDesktop", cut: true, afterEffect: true });
  await press(byRole("button", "take"));
  await settle();
  await advance(500);
  expect(shows()).toBe("ok with a picture in control");
});

test("the next user sees nothing of the last one's computer, not even by a late answer", async () => {
  const { shows, service, settle, signIn } = await open();
  await press(byRole("button", "take"));
  await settle();
  expect(shows()).toBe("ok with a picture in control");
  service.trouble.call({ operation: "preview.OpenDesktop", hold: true });
  await press(byRole("button", "take"));
  await signIn("usr_jonas");
  expect(shows()).toBe("none");
  await settle(() => service.trouble.release());
  expect(shows()).toBe("none");
});

test("without a workspace there is nothing to wait for: Retry asks for it again", async () => {
  const { shows, settle } = await open({
    prepare: ({ service }) =>
      service.trouble.call({ operation: "workspace.Get", code: "FORBIDDEN" }),
  });
  expect(shows()).toBe("fail");
  await press(byRole("button", "retry"));
  await settle();
  expect(shows()).toBe("ok with a picture");
});
