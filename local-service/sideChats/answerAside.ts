/*
 * Writes the script of a side chat's answer: one tool step, then a message that quotes the latest
 * words of the user and the assistant from the session's log. It only reads the session, and the
 * result is played elsewhere.
 */
import { say } from "../agent/steps";
import type { Step, TurnScript } from "../agent/turnScript";
import { writtenIn } from "../language";
import type { ServiceSession } from "../sessions/serviceSession";

/** An answer about the session, in the question's language. */
export function answerAside(session: ServiceSession, question: string): TurnScript {
  const { title, state } = session.record;
  const said = session.log.after(0).filter(({ type }) => type === "message");
  const lastOf = (role: string) => {
    // A role that has said nothing yet is quoted as "…".
    const text = said.findLast(({ payload }) => payload.role === role)?.payload.text;
    // Only the first line is kept, since the "> " put before it quotes a single line: "a\nb"
    // becomes "> a".
    return String(text ?? "…").split("\n")[0];
  };
  const asked = `> ${lastOf("user")}`;
  const answered = `> ${lastOf("assistant")}`;
  const works = state === "running";
  if (writtenIn(question) === "zh") {
    const task = works ? "主任务还在继续" : "主任务不受影响";
    return [
      look("查看了对话"),
      say(
        `这里是**「${title ?? "未命名"}」**的侧边聊天，${task}。\n\n你最近对它说：\n\n${asked}\n\n它最近的回答：\n\n${answered}\n\n这段回答是本地服务预先写好的。`,
      ),
    ];
  }
  const task = works ? "goes on meanwhile" : "isn’t touched by it";
  return [
    look("Read the conversation"),
    say(
      `This is beside **“${title ?? "Untitled"}”**, whose main task ${task}.\n\nWhat you told it last:\n\n${asked}\n\nWhat it answered last:\n\n${answered}\n\nThe local service has written this beforehand.`,
    ),
  ];
}

/** The tool's name is what the client shows of the step. */
const look = (tool: string): Step => ({ do: "tool", tool, input: {} });
