import { expect, test } from "./journey";
import { openScreen } from "./openScreen";
import type { Phone } from "./phone";
import type { ViewNode } from "./viewTree";

/** The view around this one that `fits`. */
function around({ app: { screen } }: Phone, node: ViewNode, fits = (_view: ViewNode) => true) {
  let view = screen.tree.parent(node);
  while (view && !fits(view)) view = screen.tree.parent(view);
  return view ?? node;
}

test("a file’s name stands in the middle of its row, a sent one’s “Download” beside it, and a tip points at its ring", async ({
  phone,
  service,
}) => {
  const see = async (name: string | RegExp) => {
    const view = await phone.see(name);
    await phone.atRest();
    return view;
  };
  const frameOf = (node: ViewNode) => phone.app.screen.frameOf(node);
  const middleOf = (node: ViewNode) => frameOf(node).y + frameOf(node).height / 2;
  const { log } = service.sessions.get("usr_mara", "ses_tides");
  const attachments = [{ id: "csv", ref: "csv", kind: "file", name: "tides.csv" }];
  log.append("message", { role: "user", text: "Read it.", attachments }, new Date().toISOString());
  await phone.signIn();
  phone.open("chat/ses_tides");
  // The shorter word takes less room.
  const download = frameOf(await see(/^\s· Download$/));
  expect(frameOf(await see("tides.csv")).width).toBeLessThan(download.width);

  await phone.tap(/^Context used/);
  const tip = around(phone, await see("Context window"));
  const [arrow = tip] = tip.children.slice(-1);
  expect(frameOf(arrow).y).toBeCloseTo(frameOf(tip).y + frameOf(tip).height);

  openScreen(phone, "ChatPanel", { sessionId: "ses_tides", tab: "files" });
  const file = await see("README.md");
  const row = around(phone, file, ({ props }) => props.accessible === true);
  expect(Math.abs(middleOf(file) - middleOf(row))).toBeLessThan(2);
});

test("the map of a short conversation shows all its turns", async ({ phone }) => {
  await phone.signIn();
  phone.open("chat/ses_tides");
  await phone.see("config/station.json");
  openScreen(phone, "ChatMap", { sessionId: "ses_tides" });
  await phone.see(/^2 · /);
  await phone.see(/^1 · /);
});
