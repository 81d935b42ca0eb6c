import { render } from "@testing/render";
import { renderToStaticMarkup } from "react-dom/server";
import { expect, test } from "vitest";
import { Icon, type IconName } from "@/design";
import { AttachmentTray } from "./AttachmentTray";
import { AttachmentList } from "./attachmentList";

const drawingOf = (html = "") => /<path d="([^"]+)"/.exec(html)?.[1];
const markOf = (name: IconName) => drawingOf(renderToStaticMarkup(<Icon name={name} />));

test("what only the service still has shows by its icon whether it is a picture", async () => {
  let ids = 0;
  const list = new AttachmentList("s", {} as never, () => `tile_${++ids}`);
  const photo = { uri: "blob:gone", name: "dial.png", type: "image/png" };
  list.bringBack([
    { ...photo, id: "a", ref: { kind: "image", ref: "att_1", content_type: "image/png" } },
    { ...photo, id: "b", ref: { kind: "attached_file", ref: "att_2", name: "tides.csv" } },
  ]);
  const { host } = await render(<AttachmentTray list={list} />);
  const marks = [...host.querySelectorAll('[role="listitem"]')].map((tile) =>
    drawingOf(tile.innerHTML),
  );
  expect(marks).toEqual([markOf("photo"), markOf("doc")]);
});
