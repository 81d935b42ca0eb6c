import { renderWithService } from "@testing/renderWithService";
import { useLayoutEffect } from "react";
import { expect, onTestFinished, test, vi } from "vitest";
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

function InWeatherLog({ onPlan }: { onPlan: (plan: SheetPlan) => void }) {
  const { plan } = useSheetChoices({ projectId: "prj_weather" });
  useLayoutEffect(() => onPlan(plan), [plan, onPlan]);
  return null;
}

test("a device that was offline can be used once it is back, and stays chosen", async () => {
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval"] });
  onTestFinished(() => void vi.useRealTimers());
  let plan: SheetPlan | undefined;
  const view = (
    <InWeatherLog
      onPlan={(latest) => {
        plan = latest;
      }}
    />
  );
  const { service, settle, calls } = await renderWithService(view, { scenario: "busy" });
  const asked = () => calls().filter((id) => id === "machine.ListMachines").length;
  const wait = () => settle(() => vi.advanceTimersByTime(15_000));
  await wait();
  expect([plan?.blocked?.reason, asked()]).toEqual(["device_offline", 2]);
  const place = plan?.sel;
  service.machines.of("usr_mara").change({ machine_id: "mch_shed", status: "online" });
  await wait();
  expect([plan?.blocked, plan?.sel, asked()]).toEqual([undefined, place, 3]);
  await wait();
  expect(asked()).toBe(3);
});

type Sheet = ReturnType<typeof useSheetChoices>;

type ShownProps = { onRender: (sheet: Sheet) => void; listsPlaces?: boolean };

function Shown({ onRender, listsPlaces }: ShownProps) {
  const sheet = useSheetChoices(undefined, listsPlaces);
  useLayoutEffect(() => onRender(sheet));
  return null;
}

test("without a plan the session goes to the user’s own device as soon as that is awake", async () => {
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval"] });
  onTestFinished(() => void vi.useRealTimers());
  const laptop = { machine_id: "mch_laptop", status: "offline" };
  const hosts: string[] = [];
  const { service, settle, calls } = await renderWithService(
    <Shown onRender={({ plan }) => void hosts.push(plan.sel.host)} />,
    {
      scenario: "busy",
      userId: "usr_ines",
      prepare: ({ service }) => service.machines.of("usr_ines").change(laptop),
    },
  );
  expect(hosts.at(-1)).toBe("cloud");
  service.machines.of("usr_ines").change({ ...laptop, status: "online" });
  const wait = () => settle(() => vi.advanceTimersByTime(15_000));
  await wait();
  expect(hosts.at(-1)).toBe("mch_laptop");
  const asked = calls().length;
  await wait();
  expect(calls()).toHaveLength(asked);
});

test("a device that is woken while the places are listed is offered there", async () => {
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval"] });
  onTestFinished(() => void vi.useRealTimers());
  const seen: (string | undefined)[] = [];
  const look = ({ plan }: Sheet) =>
    void seen.push(plan.ctx.machines?.find(({ machine_id }) => machine_id === "mch_shed")?.status);
  const { service, settle } = await renderWithService(<Shown onRender={look} listsPlaces />, {
    scenario: "busy",
  });
  expect(seen.at(-1)).toBe("offline");
  service.machines.of("usr_mara").change({ machine_id: "mch_shed", status: "online" });
  await settle(() => vi.advanceTimersByTime(15_000));
  expect(seen.at(-1)).toBe("online");
});

test("a project that is still being made doesn't take the place of one picked since", async () => {
  let sheet: Sheet | undefined;
  const view = (
    <Shown
      onRender={(latest) => {
        sheet = latest;
      }}
    />
  );
  const { service, settle } = await renderWithService(view, { scenario: "busy" });
  const made = service.projects.get("usr_mara", "prj_cookbook").record;
  await settle(() => sheet?.choices.pickNewProject(Promise.resolve(made)));
  expect([sheet?.plan.sel.projectId, sheet?.plan.making]).toEqual(["prj_cookbook", false]);

  let finish = (_: typeof made) => {};
  const making = new Promise<typeof made>((resolve) => {
    finish = resolve;
  });
  await settle(() => void sheet?.choices.pickNewProject(making));
  expect(sheet?.plan.making).toBe(true);
  await settle(() => sheet?.choices.pickProject("prj_choir"));
  await settle(() => finish(made));
  expect([sheet?.plan.sel.projectId, sheet?.plan.making]).toEqual(["prj_choir", false]);
});
