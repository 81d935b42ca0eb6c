import { mara } from "@local-service/accounts/people";
import { say } from "@local-service/agent/steps";
import { tellStory } from "@local-service/sessions/tellStory";
import { withApp } from "./appPage";
import { streamAnswer } from "./chat";
import type { Figure } from "./figure";
import { tasksDuring } from "./mainThread";

const MANY = 200;
const FEW = 2;

const ANSWER = `The plan **renews** on Monday, and there is quota left.

\`\`\`wb-action
${JSON.stringify({ kind: "open_page", title: "Open Plus", route: "/plus" })}
\`\`\``;

export const assistantFigure: Figure = {
  name: `work of the main thread while an answer streams into an assistant chat of ${MANY} answers`,
  baseline: `into one of ${FEW}`,
  unit: "ms",
  mostTimes: 2,
  measure: () =>
    withApp([{ title: "A session", events: 10 }], async ({ page, service }) => {
      const stream = async (answers: number, title: string) => {
        const story = Array.from({ length: answers }, (_, at) => ({
          text: `Question ${at}`,
          script: [say(ANSWER)],
        }));
        const fields = { session_id: `ses_${title}`, title, surface: "assistant" };
        const session = tellStory(service, mara, story, answers, fields);
        await page.goto(new URL("/", page.url()).href);
        await page.getByRole("link", { name: "Chat", exact: true }).click();
        await page.getByRole("button", { name: "History" }).click();
        await page.getByRole("button", { name: title }).click();
        await page.getByText(`Question ${answers - 1}`).waitFor();
        await page.waitForTimeout(1000);
        const tasks = await tasksDuring(page, () => streamAnswer(service, session));
        return tasks.reduce((sum, ms) => sum + ms, 0);
      };
      // The browser still compiles a good deal at first.
      await stream(FEW, "first");
      return { baseline: await stream(FEW, "short"), value: await stream(MANY, "long") };
    }),
};
