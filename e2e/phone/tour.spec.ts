import type { RouteRecord } from "@/common/navigation/routeNames";
import type { rootNavigation } from "@/shell/navigation/rootNavigation";
import { examplesOf } from "../routeExamples";
import { silencesOf } from "./checks";
import { expect, test } from "./journey";
import { illegible } from "./legible";
import { livePage, showDesktop } from "./livePage";

/** How many times the usual size each has the letters. Their accounts show the same screens in other states. */
const PEOPLE = { usr_mara: 3, usr_jonas: 1, usr_ines: 3 };

for (const [person, fontScale] of Object.entries(PEOPLE)) {
  test(`the tour: ${person} opens and reads every screen, and leaves it by the back button`, async ({
    phone,
    system,
  }) => {
    Object.assign(phone.device, { person, fontScale, window: { width: 360, height: 800 } });
    phone.start();
    await phone.signIn();
    const { routes } = phone.exportsOf<{ routes: RouteRecord[] }>("src/routes.ts");
    const { rootNavigation: navigation } = phone.exportsOf<{
      rootNavigation: typeof rootNavigation;
    }>("src/shell/navigation/rootNavigation.ts");
    const isAt = (name: string) => navigation.getRootState()?.routes.at(-1)?.name === name;

    const faults = new Set<string>();
    const look = (name: string) => {
      // The names of colours and icons there are for developers.
      const unread = name === "DesignSystem" ? [] : illegible(phone);
      // A chat has its turns at hand when it opens their map.
      const stuck = system === "ios" || name === "ChatMap" ? [] : phone.app.sheetLists.stuck();
      for (const fault of [...silencesOf(phone), ...unread, ...stuck])
        faults.add(`${name}: ${fault}`);
    };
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
        look(name);
        const page = livePage(phone);
        if (page) {
          showDesktop(phone, page);
          await phone.atRest();
          look(name);
        }
        phone.back();
        if (name === "Assistant" && params) {
          // On Android its history gives way to its chat first.
          await phone.atRest();
          if (!isAt("Home")) phone.back();
        }
        await phone.until(() => isAt("Home"), `home after ${name}`);
      }
    }
    expect([...faults]).toEqual([]);
  });
}
