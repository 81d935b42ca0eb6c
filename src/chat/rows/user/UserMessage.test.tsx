import { byRole, press, render } from "@testing/render";
import { act } from "react";
import { expect, test } from "vitest";
import { Listeners } from "@/core/listeners";
import type { Services } from "@/services/services";
import { ServicesProvider } from "@/services/useServices";
import type { UserRow } from "@/timeline/rows/displayRow";
import { JumpCtx } from "../jumps";
import { UserMessage } from "./UserMessage";

const row: UserRow = {
  key: "k",
  kind: "user",
  turnId: "1",
  seq: 7,
  text: Array.from({ length: 30 }, (_, at) => `line ${at}`).join("\n"),
};

const bubble = () => document.querySelector('h2 [role="button"]') as HTMLElement;

test("a long message is read out and copied whole, however little of it is shown", async () => {
  const copied: string[] = [];
  const writeText = async (text: string) => void copied.push(text);
  const { host } = await render(
    <ServicesProvider value={{ platform: { clipboard: { writeText } } } as unknown as Services}>
      <UserMessage row={row} />
    </ServicesProvider>,
  );
  expect(byRole("button", "Show more").getAttribute("aria-expanded")).toBe("false");
  expect(bubble().ariaLabel).toBeNull();
  expect(bubble().textContent).toContain(row.text);
  await press(bubble());
  expect(host.textContent).toContain("Time unavailable");
  await press(byRole("button", "Copy"));
  expect(copied).toEqual([row.text]);
});

test("a jump to a message that holds only files takes the focus to the first", async () => {
  const jumps = new Listeners<string>();
  const attachments = ["plan.pdf", "map.pdf"].map((name) => ({ id: name, kind: "file", name }));
  await render(
    <ServicesProvider value={{} as Services}>
      <JumpCtx value={jumps}>
        <UserMessage row={{ ...row, text: "", attachments }} />
      </JumpCtx>
    </ServicesProvider>,
  );
  act(() => jumps.call(row.key));
  expect(document.activeElement).toBe(byRole("button", "plan.pdf\u00a0· Download"));
});
