import { createNativeStackNavigator } from "@react-navigation/native-stack";
import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { silenceResizeObserver } from "@testing/silenceResizeObserver";
import { watchToast } from "@testing/watchToast";
import { Pressable } from "react-native";
import { expect, test } from "vitest";
import { useNavigation } from "@/common/navigation/useNavigation";
import { NetworkError } from "@/core/api/errors";
import { markVmAdminConfirmed } from "@/services/remembered/vmAdminConfirm";
import { useSheetChoices } from "../useSheetChoices";
import type { FirstMessage } from "./sendRoad";
import { useSend } from "./useSend";

silenceResizeObserver();
const told = watchToast();

const Stack = createNativeStackNavigator();

function Home() {
  const navigation = useNavigation();
  return <Pressable role="button" onPress={() => navigation.navigate("NewSession")} />;
}

/** A sheet without its fields. It closes as soon as its message is on its way. */
function Sheet({ take }: { take: () => Promise<FirstMessage> }) {
  const navigation = useNavigation();
  const { choices } = useSheetChoices(undefined);
  const { send } = useSend(choices, { take, ended: () => {} });
  const start = () => {
    void send();
    navigation.goBack();
  };
  return <Pressable role="button" aria-label="Start" onPress={start} />;
}

const LOADING = "machine.ListMachines";

test.each([
  ["goes on while its user stays", undefined, [1, expect.stringMatching(/^Network/)]],
  ["ends when its user leaves", "usr_jonas", [0, undefined]],
  ["ends when its user leaves and comes back", "usr_mara", [0, undefined]],
])("what a closed sheet has begun %s", async (_, next, outcome) => {
  // One waits for a list that is loading, the other for what isn't a call, such as a file's upload.
  let cutOff = () => {};
  const messages: Promise<FirstMessage>[] = [
    Promise.resolve({ text: "Water the beans", files: [] }),
    new Promise((_, reject) => {
      cutOff = () => reject(new NetworkError());
    }),
  ];
  const { service, services, settle, signIn, calls } = await renderWithService(
    <Stack.Navigator screenOptions={{ headerShown: false }}>
      <Stack.Screen name="Home" component={Home} />
      <Stack.Screen name="NewSession">
        {() => <Sheet take={async () => messages.shift() as Promise<FirstMessage>} />}
      </Stack.Screen>
    </Stack.Navigator>,
    {
      scenario: "busy",
      async prepare({ service, services }) {
        // Else the check for admin access would stop them.
        for (const user of ["usr_mara", "usr_jonas"]) {
          await markVmAdminConfirmed(services.platform.storage, user);
        }
        service.trouble.call({ operation: LOADING, hold: true });
      },
    },
  );
  const created = () => calls().filter((id) => id === "session.CreateSession").length;
  while (messages.length > 0) {
    await press(byRole("button", ""));
    await settle();
    await press(byRole("button", "Start"));
    await settle();
  }
  expect([calls().includes(LOADING), created()]).toEqual([true, 0]);

  if (next) {
    await settle(() => services.platform.auth.signOut());
    await signIn(next);
  }
  await settle(() => service.trouble.release());
  await settle(cutOff);
  expect([created(), told()]).toEqual(outcome);
});
