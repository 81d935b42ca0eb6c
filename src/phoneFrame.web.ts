import { BRAND } from "./config/brand";
import { iconXml } from "./design/icons/iconSets";

/**
 * On a wide window the app runs in an iframe as wide as a phone. A column made by styles would not
 * do: react-native-web would still report the whole window's size, by which drawer and sheets are
 * laid out.
 */
const PHONE = { width: 412, height: 915 };
const WIDE_FROM = 600;
const FRAME_NAME = "corvane-phone";

/** Around the phone. A window that has been made hardly larger than a phone leaves it all its room. */
const MARGIN = 32;
const LOW = 700;
const NARROW = 480;
/** In a narrower window there is no room for the brand beside the phone. */
const BRAND_FROM = 960;

const STYLE = `
  html, body { height: 100%; margin: 0; }
  body {
    display: grid; grid-template-columns: 1fr auto 1fr; align-items: center;
    column-gap: clamp(0px, (100vw - ${PHONE.width}px) / 2, 63px);
    color: light-dark(#1f2a3a, #dfe3ea); background: light-dark(#e9eae6, #0b0c0d);
  }
  .brand {
    display: flex; align-items: center; justify-self: end; gap: 14px;
    font: 700 30px/1.2 -apple-system, BlinkMacSystemFont, "Segoe UI", Roboto, Helvetica, Arial, sans-serif;
    letter-spacing: -0.02em;
  }
  .brand svg { width: 44px; height: 44px; color: light-dark(#2f5a92, #a9c7f4); }
  .brand span { font-weight: 500; }
  iframe {
    grid-column: 2; width: min(${PHONE.width}px, 100vw); height: min(${PHONE.height}px, 100vh - ${2 * MARGIN}px);
    --case: light-dark(#23262b, #2a2d33);
    border: 9px solid var(--case); border-radius: 45px; color-scheme: light dark;
    box-shadow: 0 0 0 1px light-dark(#0000, #44484f), 0 24px 64px light-dark(#1f2a3a38, #000000a0);
  }
  @media (max-width: ${BRAND_FROM}px) { .brand { display: none; } }
  @media (max-height: ${LOW}px), (max-width: ${NARROW}px) {
    iframe { height: 100%; border: 0; border-radius: 0; box-shadow: none; }
  }
`;

/** The app inside the frame moves; the tab's title, the address bar and the page around it follow. */
function followApp(outer: Window) {
  const followTitle = () => {
    outer.document.title = document.title;
  };
  new MutationObserver(followTitle).observe(document.head, { childList: true, subtree: true });

  const followLook = () => {
    const { lang, style } = document.documentElement;
    outer.document.documentElement.lang = lang;
    outer.document.body.style.colorScheme = style.colorScheme;
  };
  new MutationObserver(followLook).observe(document.documentElement, { attributes: true });

  // The steps go into the window's own history: those of a frame lead nowhere once a reload has
  // made a new one.
  const keepAddress = window.history.replaceState.bind(window.history);
  // After a reload the app finds in its new frame what it has noted about this entry.
  keepAddress(outer.history.state, "");
  for (const name of ["pushState", "replaceState"] as const) {
    window.history[name] = (state, unused, url) => {
      keepAddress(state, unused, url);
      outer.history[name](state, unused, window.location.href);
    };
  }
}

/** Hands the steps of the window's history on to the app. */
function leadApp({ contentWindow: app }: HTMLIFrameElement) {
  window.addEventListener("popstate", ({ state }) => {
    // Not by the app's own method, which would take it for a step of the app.
    History.prototype.replaceState.call(app?.history, state, "", window.location.href);
    app?.dispatchEvent(new PopStateEvent("popstate", { state }));
  });
}

function brandBeside(): HTMLElement {
  const brand = document.createElement("div");
  brand.className = "brand";
  brand.innerHTML = iconXml("pv-corvane") ?? "";
  const wordmark = document.createElement("span");
  wordmark.textContent = BRAND.wordmark;
  const name = document.createElement("div");
  name.append(`${BRAND.name} `, wordmark);
  brand.append(name);
  return brand;
}

/** True when the window is wide and now shows the frame, so that the app must not start here too. */
export function openPhoneFrame(): boolean {
  if (window.name === FRAME_NAME && window.parent !== window) {
    followApp(window.parent);
    return false;
  }
  if (window.innerWidth < WIDE_FROM) return false;

  const style = document.createElement("style");
  style.textContent = STYLE;
  const frame = document.createElement("iframe");
  frame.name = FRAME_NAME;
  frame.title = document.title;
  frame.src = window.location.href;
  // What the app may ask the browser for, it asks from inside the frame.
  frame.allow = "microphone; clipboard-read; clipboard-write; camera";
  // Else the page shines through between the case and the app's round corners. Any earlier, the whole
  // phone would flash dark.
  frame.onload = () => {
    frame.style.background = "var(--case)";
  };
  document.head.append(style);
  document.body.replaceChildren(brandBeside(), frame);
  leadApp(frame);
  frame.focus();
  // A press beside the phone leaves the keys with the app.
  window.addEventListener("mousedown", (event) => event.preventDefault());
  return true;
}
