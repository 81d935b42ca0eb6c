import { byRole, press, render, type } from "@testing/render";
import { watchToast } from "@testing/watchToast";
import { useState } from "react";
import { expect, test } from "vitest";
import type { Services } from "@/services/services";
import { ServicesProvider } from "@/services/useServices";
import type { UserRow } from "@/timeline/rows/displayRow";
import { EditCtx } from "../rows/messageEdit";
import { UserMessage } from "../rows/user/UserMessage";
import { KeptView } from "./keptView";
import { TurnNotStopped } from "./useEditSubmit";
import { useMessageEdit } from "./useMessageEdit";

const told = watchToast();

const row: UserRow = { key: "k", kind: "user", turnId: "1", seq: 7, text: "The first text" };

type ChatProps = { submit: (seq: number, text: string) => Promise<void>; shown?: boolean };

function Messages({ submit, shown = true }: ChatProps) {
  const [kept] = useState(() => new KeptView());
  const edit = useMessageEdit({ canEdit: true, onEditSubmit: submit, busy: true, kept });
  return <EditCtx value={edit}>{shown ? <UserMessage row={row} /> : null}</EditCtx>;
}

const services = { platform: {}, hasSignedOut: () => false } as unknown as Services;

const Chat = (props: ChatProps) => (
  <ServicesProvider value={services}>
    <Messages {...props} />
  </ServicesProvider>
);

const bubble = () => byRole("button", "The first text");
const field = () => document.querySelector("textarea") as HTMLTextAreaElement;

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
  expect(told()).toContain("Couldn’t stop this turn in time");
  await press(byRole("button", "Stop & send"));
  expect(told()).toBe("The line is dead");
  expect(field().value).toBe(" a shorter text ");
  await press(byRole("button", "Stop & send"));
  expect(field()).toBeNull();
  expect(sent).toEqual(Array(3).fill([7, "a shorter text"]));
});
