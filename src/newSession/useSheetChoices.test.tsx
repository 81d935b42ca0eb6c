import { renderWithService } from "@testing/renderWithService";
import { useLayoutEffect } from "react";
import { expect, test } from "vitest";
import type { SheetPlan } from "./sheetPlan";
import { useSheetChoices } from "./useSheetChoices";

/** Somebody who presses "Start" as soon as the sheet is there. */
function Hasty({ onPlan }: { onPlan: (plan: SheetPlan) => void }) {
  const { choices } = useSheetChoices(undefined);
  useLayoutEffect(() => void choices.settledPlan().then(onPlan), [choices, onPlan]);
  return null;
}

test("a start before anything has loaded still goes where the last one went", async () => {
  const { draw, settle, services } = await renderWithService(null, { scenario: "busy" });
  const place = { host: "mch_desk", projectId: "prj_seeds" };
  await settle(() => services.newSessionPrefs.write("usr_mara", place));
  const plans: SheetPlan[] = [];
  await draw(<Hasty onPlan={(plan) => plans.push(plan)} />);
  await settle();
  expect(plans.map(({ sel }) => sel)).toEqual([place]);
});

function ChoosingModel() {
  const { choices } = useSheetChoices(undefined);
  useLayoutEffect(() => choices.chooseModel(), [choices]);
  return null;
}

test("a sign-out while the model is being chosen leaves the remembered one alone", async () => {
  const { settle, services } = await renderWithService(<ChoosingModel />, { scenario: "busy" });
  const model = { harness: "codex", model: "gpt-6" } as const;
  await settle(() => services.newSessionDraft.update(model));
  await settle(() => services.platform.auth.signOut());
  expect(await services.newSessionPrefs.read("usr_mara")).toEqual({ model });
});
