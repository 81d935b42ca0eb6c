/*
 * Checks which links open a screen and how an action that leads to home is changed. The links come
 * from a hand-made source, so the test itself decides which one starts the app and when others
 * arrive.
 */
import { expect, test } from "vitest";
import { createLinking, opensScreen, popToExistingHome } from "./linking";

test.each([
  ["corvane://chat/s1", true],
  ["corvane://", true],
  ["corvane://sso-callbacks", true],
  ["corvane://OAuth/github/callback", true],
  ["corvane://oauthority", true],
  ["corvane://sso-callback", false],
  ["corvane:///sso-callback?x=1", false],
  ["corvane:oauth", false],
  [" CORVANE://oauth/github/callback?status=connected", false],
  ["corvane://oauth?status=connected", false],
])("%s opens a screen: %s", (url, opens) => {
  expect(opensScreen(url)).toBe(opens);
});

test("home has a path though it is empty, and ways back from a sign-in reach no screen", async () => {
  let send = (_url: string) => {};
  const links = {
    initial: async () => "corvane://sso-callback",
    onLink(listener: (url: string) => void) {
      send = listener;
      return () => {};
    },
  };
  // Drawer has no path, so it must be missing from `screens`, while Home's empty path stays.
  const routes = [{ name: "Home", path: "" }, { name: "Drawer" }] as const;
  const linking = createLinking(routes, links);
  expect(linking.config.screens).toEqual({ Home: "" });
  expect(await linking.getInitialURL()).toBeNull();
  // A start route wins even though the source would give a sign-in's return link.
  expect(await createLinking(routes, links, "chat/s1").getInitialURL()).toBe("corvane://chat/s1");
  const opened: string[] = [];
  linking.subscribe((url) => opened.push(url));
  send("corvane://oauth");
  send("corvane://chat/s1");
  expect(opened).toEqual(["corvane://chat/s1"]);
});

test("only a link to home goes back to the home that is there", () => {
  const home = { type: "NAVIGATE", payload: { name: "Home" } };
  expect(popToExistingHome(home, "Home").payload).toEqual({ name: "Home", pop: true });
  for (const other of [
    undefined,
    { type: "NAVIGATE", payload: { name: "Chat" } },
    { type: "RESET", payload: { name: "Home" } },
  ]) {
    // `toBe` asks for the very same object, so an action that needs no change must not be copied.
    expect(popToExistingHome(other, "Home")).toBe(other);
  }
});
