import type { RouteRecord } from "@/common/navigation/routeNames";
import type { rootNavigation } from "@/shell/navigation/rootNavigation";
import { examplesOf } from "../routeExamples";
import { silencesOf } from "./checks";
import { expect, test } from "./journey";

/** Their accounts differ, so that the same screens show them other states. */
const PEOPLE = ["usr_mara", "usr_jonas", "usr_ines"];

for (const person of PEOPLE) {
  test(`the tour: ${person} opens every screen, and leaves it by the back button`, async ({
    phone,
  }) => {
    phone.device.person = person;
    await phone.signIn();
    const { routes } = phone.exportsOf<{ routes: RouteRecord[] }>("src/routes.ts");
    const { rootNavigation: navigation } = phone.exportsOf<{
      rootNavigation: typeof rootNavigation;
    }>("src/shell/navigation/rootNavigation.ts");
    const isAt = (name: string) => navigation.getRootState()?.routes.at(-1)?.name === name;

    const silences = new Set<string>();
    for (const { name, signedOut } of routes) {
      if (signedOut || name === "Home") continue;
      const examples = examplesOf(name);
      expect(examples.length, `examples for ${name} in e2e/routeExamples.ts`).toBeGreaterThan(0);
      for (const params of examples) {
        phone.app.engine.call(() =>
          navigation.dispatch({ type: "NAVIGATE", payload: { name, params } }),
        );
        await phone.until(() => isAt(name), `the screen ${name}`);
        await phone.atRest();
        for (const silence of silencesOf(phone)) silences.add(`${name}: ${silence}`);
        phone.back();
        if (name === "Assistant" && params) {
          // On Android its history gives way to its chat first.
          await phone.atRest();
          if (!isAt("Home")) phone.back();
        }
        await phone.until(() => isAt("Home"), `home after ${name}`);
      }
    }
    expect([...silences]).toEqual([]);
  });
}
