/*
 * Checks what the banner says for different standings of a plan, by the whole text it renders, and
 * that a press reaches its handler. plan starts from a healthy, active plan and a case overrides
 * just the fields it is about; draw puts the banner inside the theme that it reads.
 */
import { byRole, press, render } from "@testing/render";
import { expect, test, vi } from "vitest";
import { ThemeProvider } from "@/design/theme/ThemeProvider";
import { PlusBanner } from "./PlusBanner";
import type { PlusView } from "./plusView";

const plan = (fields: Partial<PlusView>): PlusView => ({
  state: "active",
  quota: "ok",
  pastDue: false,
  cancelPending: false,
  planName: "Plus",
  region: "Frankfurt",
  ...fields,
});

const draw = (view: PlusView | undefined, onPress = () => {}) =>
  render(
    <ThemeProvider>
      <PlusBanner view={view} onPress={onPress} />
    </ThemeProvider>,
  );

const USED_UP = { quota: "out", quotaResetsAt: "2026-03-09T12:00:00Z" } as const;

// textContent joins neighbouring texts without a space, so the title runs straight into the line
// below it. USED_UP is spread into plans that aren't ready to show that the quota goes unmentioned
// there.
test.each<[string, PlusView | undefined]>([
  ["", undefined],
  ["", plan({ state: "none", ...USED_UP })],
  ["PlusSetting up your cloud computer…", plan({ state: "provisioning", ...USED_UP })],
  ["PlusCouldn’t set up your cloud computer", plan({ state: "failed", ...USED_UP })],
  ["PlusCloud computer online · Frankfurt", plan({})],
  [
    "Plusvia desktopCloud computer onlineModel quota used up",
    plan({ state: "desktop", region: undefined, quota: "out" }),
  ],
  ["PlusCloud computer online · FrankfurtModel quota used up · resets Mar 9", plan(USED_UP)],
])("it says “%s”", async (text, view) => {
  expect((await draw(view)).host.textContent).toBe(text);
});

test("a press opens the plan", async () => {
  const open = vi.fn();
  await draw(plan({}), open);
  await press(byRole("button", "Plus"));
  expect(open).toHaveBeenCalledOnce();
});
