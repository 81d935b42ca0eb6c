import { expect, test } from "./journey";
import { INSETS } from "./layout";
import { livePage } from "./livePage";
import { openScreen } from "./openScreen";
import { textOf, type ViewNode } from "./viewTree";

test("a page ends above the system’s own buttons or handle", async ({ phone }) => {
  const sessionId = "ses_seeds";
  await phone.signIn();
  /** What lies free between the end of the page and that of its screen, or of the part of its sheet in sight. */
  const freeBelow = async () => {
    const page = await phone.until(() => livePage(phone), "the page");
    const around = phone
      .shown()
      .findLast(({ type, props }) => type === "RNSScreen" || /%$/.test(String(props.height)));
    const [pageEnd = 0, end = 0] = [page, around ?? page].map((node) => {
      const { y, height } = phone.app.screen.frameOf(node);
      return y + height;
    });
    return Math.round(end - pageEnd);
  };
  openScreen(phone, "Preview", { sessionId, url: "http://localhost:5173/" });
  await expect.poll(freeBelow).toBe(INSETS.bottom);
  phone.back();
  await phone.see("Menu");

  openScreen(phone, "ChatPanel", { sessionId, tab: "preview" });
  await expect.poll(freeBelow).toBe(INSETS.bottom);
  phone.back();
  await phone.see("Menu");
  openScreen(phone, "ChatPanel", { sessionId, tab: "files", focus: "site/index.html" });
  await phone.tap("Preview");
  await expect.poll(freeBelow).toBe(INSETS.bottom);
});

test("what an agent says that it serves on “localhost” opens within the app, and so do its links", async ({
  phone,
  service,
}) => {
  const { log } = service.sessions.get("usr_mara", "ses_seeds");
  const address = "http://localhost:5173";
  const text = `It runs at ${address}`;
  log.append("message", { role: "assistant", message_id: "m", text }, new Date().toISOString());
  await phone.signIn();
  phone.open("chat/ses_seeds");
  const isLink = (node: ViewNode) => node.type === "RCTVirtualText" && textOf(node) === address;
  phone.press(await phone.until(() => phone.shown().find(isLink), "the link"));
  const page = await phone.until(() => livePage(phone), "the page");
  const asked = { url: "http://127.0.0.1:6006/cards?all=1", isTopFrame: true, lockIdentifier: 0 };
  phone.app.screen.tree.fire(page, "topShouldStartLoadWithRequest", asked);
  const shown = () => (livePage(phone)?.props.newSource as { uri: string } | undefined)?.uri;
  await expect.poll(shown).toMatch(/\/cards\?.+&all=1$/);
});

test("a page that an iPhone loads only half, since the line breaks, shows that half without a spinner", async ({
  phone,
  system,
}) => {
  test.skip(system === "android", "Android tells of each end.");
  await phone.signIn();
  const params = { sessionId: "ses_seeds", tab: "files", focus: "site/index.html" } as const;
  openScreen(phone, "ChatPanel", params);
  await phone.tap("Preview");
  const page = await phone.until(() => livePage(phone), "the page");
  await phone.see("In progress");
  phone.app.screen.tree.fire(page, "topLoadingProgress", { progress: 1 });
  await phone.until(() => !phone.find("In progress"), "the page alone");
});
