import { byRole, press, render, type } from "@testing/render";
import { useState } from "react";
import { expect, test } from "vitest";
import { toast } from "@/design/kit/overlays/toastStore";
import type { Services } from "@/services/services";
import { ServicesProvider } from "@/services/useServices";
import type { UserRow } from "@/timeline/rows/displayRow";
import { KeptView } from "../../list/keptView";
import { useMessageEdit } from "../../list/useMessageEdit";
import { EditCtx } from "../messageEdit";
import { TurnNotStopped } from "./turnNotStopped";
import { UserMessage } from "./UserMessage";

const row: UserRow = {
  key: "k",
  kind: "user",
  turnId: "1",
  seq: 7,
  text: Array.from({ length: 30 }, (_, at) => `line ${at}`).join("\n"),
};

type ChatProps = {
  submit?: (seq: number, text: string) => Promise<void>;
  writeText?: (text: string) => Promise<void>;
  shown?: boolean;
};

const nothing = async () => {};

function Chat({ submit = nothing, writeText = nothing, shown = true }: ChatProps) {
  const [kept] = useState(() => new KeptView());
  const edit = useMessageEdit({ canEdit: true, onEditSubmit: submit, busy: true, kept });
  return (
    <ServicesProvider value={{ platform: { clipboard: { writeText } } } as unknown as Services}>
      <EditCtx value={edit}>{shown ? <UserMessage row={row} /> : null}</EditCtx>
    </ServicesProvider>
  );
}

const bubble = () => document.querySelector('[aria-label^="line 0"]') as HTMLElement;
const field = () => document.querySelector("textarea") as HTMLTextAreaElement;

test("a long message is copied whole, however little of it is shown", async () => {
  const copied: string[] = [];
  const { host } = await render(<Chat writeText={async (text) => void copied.push(text)} />);
  expect(byRole("button", "Show more").getAttribute("aria-expanded")).toBe("false");
  await press(bubble());
  expect(host.textContent).toContain("Time unavailable");
  await press(byRole("button", "Copy"));
  expect(copied).toEqual([row.text]);
});

test("an edit outlives its view and each failure, which is told for what it is", async () => {
  const failures = [new TurnNotStopped("busy"), new Error("The line is dead"), undefined];
  const sent: unknown[] = [];
  const submit = async (...edit: [number, string]) => {
    sent.push(edit);
    const failure = failures.shift();
    if (failure) throw failure;
  };
  const { draw } = await render(<Chat submit={submit} />);
  await press(bubble());
  await press(byRole("button", "Edit"));
  await type(field(), " a shorter text ");
  await draw(<Chat submit={submit} shown={false} />);
  await draw(<Chat submit={submit} />);

  await press(byRole("button", "Stop & send"));
  expect(toast.getState()?.message).toContain("Couldn’t stop this turn in time");
  await press(byRole("button", "Stop & send"));
  expect(toast.getState()?.message).toBe("The line is dead");
  expect(field().value).toBe(" a shorter text ");
  await press(byRole("button", "Stop & send"));
  expect(field()).toBeNull();
  expect(sent).toEqual(Array(3).fill([7, "a shorter text"]));
});
