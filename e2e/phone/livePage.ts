import type { Phone } from "./phone";
import type { ViewNode } from "./viewTree";

/** The page that streams the cloud computer's desktop, also on a screen beneath. */
export const livePage = (phone: Phone): ViewNode | undefined =>
  [...phone.app.screen.tree.all()].find(({ type }) => type === "RNCWebView");

/** Has the page say what it says once it has a picture. Pages don't load here. */
export function showDesktop(phone: Phone, page: ViewNode): void {
  const data = JSON.stringify({ wb: "live", state: "frame" });
  const { uri: url } = page.props.newSource as { uri: string };
  phone.app.screen.tree.fireByUser(page, "topMessage", { data, url });
}
