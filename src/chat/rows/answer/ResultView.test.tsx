import { byRole, press, render } from "@testing/render";
import { act } from "react";
import { SafeAreaInsetsContext } from "react-native-safe-area-context";
import { expect, test } from "vitest";
import type { Services } from "@/services/services";
import { ServicesProvider } from "@/services/useServices";
import type { ResultRow } from "@/timeline/rows/displayRow";
import { createRowsStore, setSessionRows } from "@/timeline/rows/rowsStore";
import { type ChatActions, ChatActionsCtx } from "../chatActions";
import type { AnswerSummary } from "../rowProps";
import { ResultView } from "./ResultView";

const row: ResultRow = {
  key: "k",
  kind: "result",
  turnId: "1",
  files: ["src/cart/restore.ts"],
  prLinks: ["https://github.com/a/b/pull/412", "https://www.example.com/changes"],
  sources: [{ url: "https://www.docs.example/cart", title: "Carts" }],
};

test("a result copies the answer as it stands, and leads to its pull requests and sources", async () => {
  const done: string[] = [];
  const writeText = async (text: string) => void done.push(`copied ${text}`);
  const actions = {
    onLink: (url) => done.push(url),
    fork: (seq) => done.push(`fork ${seq}`),
    openPanel: (tab, focus) => done.push(`${tab} ${focus}`),
  } as Partial<ChatActions> as ChatActions;
  let answer: AnswerSummary = { text: "" };
  const stores = { rows: createRowsStore() };
  const services = { platform: { clipboard: { writeText } }, stores } as unknown as Services;
  await render(
    <ServicesProvider value={services}>
      <SafeAreaInsetsContext value={{ top: 0, right: 0, bottom: 0, left: 0 }}>
        <ChatActionsCtx value={actions}>
          <ResultView row={row} summary={() => answer} />
        </ChatActionsCtx>
      </SafeAreaInsetsContext>
    </ServicesProvider>,
  );
  answer = { text: "the whole answer", seq: 9 };
  await act(async () => setSessionRows(stores.rows, "s", []));
  await press(byRole("button", "Copy"));
  await press(byRole("button", "Fork from here"));
  await press(byRole("button", "PR #412"));
  await press(byRole("button", "example.com"));
  await press(byRole("button", "D1 source"));
  await press(byRole("link"));
  await press(byRole("button", "src/cart/restore.ts"));
  expect(done).toEqual([
    "copied the whole answer",
    "fork 9",
    ...row.prLinks,
    "https://www.docs.example/cart",
    "changes src/cart/restore.ts",
  ]);
});
