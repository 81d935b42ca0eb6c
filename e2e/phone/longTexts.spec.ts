import { expect, test } from "./journey";
import { openScreen } from "./openScreen";

const LINES = 600;
const lines = (word: string) =>
  Array.from({ length: LINES }, (_, at) => `${word} ${at + 1}`).join("\n");

test("a long file, and long code in an answer, can be read to their ends", async ({
  phone,
  service,
}) => {
  const { files } = service.projects.get("usr_mara", "prj_tides");
  files.write("package-lock.json", lines("line"));
  const { log } = service.sessions.get("usr_mara", "ses_tides");
  const text = `\`\`\`\n${lines("code")}\n\`\`\``;
  log.append("message", { role: "assistant", text }, new Date().toISOString());
  await phone.signIn();
  phone.open("chat/ses_tides");
  await phone.see(new RegExp(`code ${LINES}$`));

  const params = { sessionId: "ses_tides", tab: "files", focus: "package-lock.json" };
  openScreen(phone, "ChatPanel", params);
  await phone.see(/^line 1\n/);
  const scrollToEnd = () => {
    for (const node of phone.shown()) {
      if (node.type === "RCTScrollView") phone.app.screen.scroll(node, Number.POSITIVE_INFINITY);
    }
    return phone.find(new RegExp(`line ${LINES}$`)) !== undefined;
  };
  await expect.poll(scrollToEnd).toBe(true);
});
