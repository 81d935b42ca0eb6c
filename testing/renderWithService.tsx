import { NavigationContainer } from "@react-navigation/native";
import { act, type ReactNode } from "react";
import { SafeAreaInsetsContext } from "react-native-safe-area-context";
import { ThemeProvider } from "@/design/theme/ThemeProvider";
import { SignedInServices } from "@/services/SignedInServices";
import { ServicesProvider } from "@/services/useServices";
import { render } from "./render";
import { createDevice, type DeviceOptions, startApp, type TestApp } from "./testApp";

type Options = DeviceOptions & {
  /** Who is signed in; Mara, who owns what a scenario holds, if not given. */
  userId?: string;
  /** Parts of the phone that the test plays itself, such as the clipboard. */
  platform?: Parameters<typeof startApp>[1];
  /** Runs after the sign-in and before the first render: the place for records and troubles. */
  prepare?: (app: TestApp) => unknown;
};

const NO_INSETS = { top: 0, right: 0, bottom: 0, left: 0 };

/**
 * Renders a view of a signed-in user, with the real services on the local service. The calls that
 * it makes on mount have been answered when this resolves, unless a trouble holds them back.
 *
 * The services' clock stands still: whatever waits on it, such as a retry or the agent, needs `advance`.
 */
export async function renderWithService(view: ReactNode, options: Options = {}) {
  const { userId = "usr_mara", platform, prepare, ...device } = options;
  const app = await startApp(createDevice(device), platform);
  await app.signIn(userId);
  await prepare?.(app);

  const provided = (child: ReactNode) => (
    <ServicesProvider value={app.services}>
      <SafeAreaInsetsContext value={NO_INSETS}>
        <ThemeProvider>
          <NavigationContainer documentTitle={{ enabled: false }}>
            <SignedInServices>{child}</SignedInServices>
          </NavigationContainer>
        </ThemeProvider>
      </SafeAreaInsetsContext>
    </ServicesProvider>
  );
  const page = await render(provided(view));

  /** Runs `change`, if given, and lets the calls under way end, and those that their replies start. */
  async function settle(change?: () => unknown) {
    if (change) await act(async () => void change());
    // React renders only when an `act` ends, and that render may start the next call.
    for (let before = -1; before !== app.calls().length; ) {
      before = app.calls().length;
      await act(app.clock.settle);
    }
  }
  await settle();

  return {
    ...page,
    ...app,
    settle,
    /** Renders another view in the same providers. Its calls are under way until `settle`. */
    draw: (next: ReactNode) => page.draw(provided(next)),
    async advance(ms: number) {
      await act(() => app.clock.advance(ms));
      await settle();
    },
    async signIn(nextUserId: string) {
      await act(() => app.signIn(nextUserId));
      await settle();
    },
  };
}
