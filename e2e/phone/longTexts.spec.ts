import { expect, test } from "./journey";
import { openScreen } from "./openScreen";

const LINES = 600;
const lines = (word: string) =>
  Array.from({ length: LINES }, (_, at) => `${word} ${at + 1}`).join("\n");

test("a long file, and long code and a long paragraph of an answer, can be read to their ends", async ({
  phone,
  service,
}) => {
  const { files } = service.projects.get("usr_mara", "prj_tides");
  files.write("package-lock.json", lines("line"));
  const { log } = service.sessions.get("usr_mara", "ses_tides");
  const text = `\`\`\`\n${lines("\tcode")}\n\`\`\`\n**${lines("row")}**`;
  log.append("message", { role: "assistant", text }, new Date().toISOString());
  await phone.signIn();
  phone.open("chat/ses_tides");
  await phone.see(new RegExp(`code ${LINES}$`));
  await phone.see(new RegExp(`row ${LINES}$`));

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

test("a minified file among the changes is laid out no further than anybody reads", async ({
  phone,
  service,
}) => {
  const { files } = service.projects.get("usr_mara", "prj_tides");
  const tides = `let tides=[${"6.37,".repeat(200_000)}]`;
  files.write("site.min.js", tides, { sessionId: "ses_tides", runId: "run_minify" });
  await phone.signIn();
  openScreen(phone, "ChatPanel", { sessionId: "ses_tides", tab: "changes", focus: "site.min.js" });
  await phone.see(/^\+let tides/);
});

test("a pasted log and the command that a card asks about can be unfolded, and a refused log copied", async ({
  phone,
  service,
}) => {
  const { log } = service.sessions.add("usr_mara", { session_id: "ses_new", state: "idle" });
  const now = new Date().toISOString();
  const ask = { approval_id: "apr_long", kind: "permission", tool: "bash", detail: lines("\tls") };
  log.append("approval", ask, now);
  await phone.signIn();
  phone.open("chat/ses_new");
  await phone.tap("Show more");
  await phone.see(new RegExp(`ls ${LINES}$`));

  const pasted = lines("pasted");
  service.trouble.call({ operation: "session.SendMessage", code: "FORBIDDEN" });
  await phone.write("Message", pasted);
  await phone.tap("Send");
  await phone.tap("Copy");
  await expect.poll(() => phone.device.clipboard).toBe(pasted);

  service.trouble.call({ operation: "session.SendMessage", hold: true });
  await phone.tap("Retry");
  await expect.poll(() => service.trouble.holding).toBe(1);
  await phone.tap("Show more");
  await phone.see(new RegExp(`pasted ${LINES}$`));
  service.trouble.release();
  await phone.tap("Show more");
  await phone.see(new RegExp(`pasted ${LINES}$`));
});

test("long Chinese messages can be read in large letters", async ({ phone, service }) => {
  phone.device.fontScale = 1.8;
  phone.start();
  const { log } = service.sessions.get("usr_mara", "ses_tides");
  for (const role of ["user", "assistant"])
    log.append("message", { role, text: "潮".repeat(9000) }, new Date().toISOString());
  await phone.signIn();
  phone.open("chat/ses_tides");
  await phone.tap("Show more");
  await phone.see("Show less");
  await phone.atRest();
});
