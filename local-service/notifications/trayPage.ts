/*
 * Renders the tray as one HTML page that stands in for the notification screens of the registered
 * phones. The page needs no script to press a push: each is a form that posts to the press route.
 * A small script listens for changes, fetches the page again and swaps its main element, so the
 * server's rendering is the only one there is.
 */
import { escapeHtml, page } from "../http/page";
import type { Language } from "../language";
import type { LocalService } from "../localService";
import type { PushDevice } from "./pushes";

/**
 * Both languages need the same keys, since the functions below pick a language once and then read
 * any key from it.
 */
const texts = {
  en: {
    title: "Your phone’s notifications",
    note: "What arrives while no window of the app is in front lies here. Press it, and the app opens it.",
    none: "No device receives notifications yet. Sign in to the app, and allow them under Settings › General.",
    empty: "Nothing new",
    unread: "Badge",
  },
  zh: {
    title: "手机上的通知",
    note: "应用不在前台时收到的通知会出现在这里。点按通知即可在应用中打开。",
    none: "还没有设备接收通知。请先登录应用，再到「设置」›「通用」中允许通知。",
    empty: "没有新通知",
    unread: "角标",
  },
};

/**
 * The browser's look for buttons is undone so that a push reads as a card: title and body each get
 * a line, and long words may break anywhere.
 */
const STYLE = `<style>
  section { margin: 0 0 2rem; }
  h2 { display: flex; justify-content: space-between; font-size: 1rem; margin: 0 0 .75rem; }
  button.push { height: auto; padding: .75rem 1rem; border-radius: 1rem; text-align: start;
    font-weight: 400; color: inherit; background: color-mix(in srgb, CanvasText 8%, Canvas);
    overflow-wrap: anywhere; }
  button.push strong, button.push span { display: block; }
</style>`;

/** Shows anew whenever something has changed. */
const FOLLOW = `<script>
  new EventSource("/local/push/changes").onmessage = async () => {
    const text = await (await fetch(location.href)).text();
    const next = new DOMParser().parseFromString(text, "text/html");
    document.querySelector("main").replaceWith(next.querySelector("main"));
  };
</script>`;

/** The registered devices, each with its badge and what lies in its tray. */
export function trayPage(service: LocalService, lang: Language): string {
  const t = texts[lang];
  const devices = service.pushes.devices.map((device) => phoneOf(service, device, lang));
  // The note on pressing makes sense only beside a device; with none registered, the page says
  // instead how to get one.
  const body = devices.length > 0 ? `${devices.join("")}<small>${t.note}</small>` : t.none;
  // The script comes along in each fetched copy too, but scripts in a document made by DOMParser
  // don't run, so no second event stream is opened.
  return page(lang, t.title, `${STYLE}${body}${FOLLOW}`);
}

function phoneOf(
  { accounts, pushes }: LocalService,
  { userId, device_name, apns_token }: PushDevice,
  lang: Language,
): string {
  const t = texts[lang];
  // Asking for a phone creates it if need be, so a device that has just registered shows badge 0
  // and an empty tray.
  const { badge, tray } = pushes.phone(apns_token);
  // A missing part is dropped along with its separator: "Phone" and "Mara" give "Phone · Mara",
  // and "Phone" alone stays "Phone".
  const name = [device_name, accounts.find(userId)?.display_name].filter(Boolean).join(" · ");
  // The defaults stand in for a title or body left undefined; an empty text is kept. Both are
  // escaped because names of sessions and notices can hold markup.
  const rows = tray.map(
    ({ id, title = "Corvane", body = "" }) => `
      <form method="post" action="/local/push/${apns_token}/pushes/${id}">
        <button class="push"><strong>${escapeHtml(title)}</strong><span>${escapeHtml(body)}</span></button>
      </form>`,
  );
  return `<section>
    <h2><span>${escapeHtml(name)}</span><span>${t.unread}: ${badge}</span></h2>
    ${rows.join("") || `<p>${t.empty}</p>`}
  </section>`;
}
