/**
 * On a wide window the app runs in an iframe as wide as a phone. A column made by styles would not
 * do: react-native-web would still report the whole window's size, by which drawer and sheets are
 * laid out.
 */
const PHONE_WIDTH = 412;
const WIDE_FROM = 600;
const FRAME_NAME = "corvane-phone";

const STYLE = `
  html, body { height: 100%; margin: 0; }
  body { display: flex; justify-content: center; background: light-dark(#e9eae6, #0b0c0d); }
  iframe { width: ${PHONE_WIDTH}px; height: 100%; border: 0; color-scheme: light dark; box-shadow: 0 0 0 1px #8080803d, 0 8px 40px #0000001f; }
`;

/** The app inside the frame moves; address bar, the tab's title and the page around it follow. */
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

  const follow = () => outer.history.replaceState(outer.history.state, "", window.location.href);
  for (const name of ["pushState", "replaceState"] as const) {
    const change = window.history[name].bind(window.history);
    window.history[name] = (...args) => {
      change(...args);
      follow();
    };
  }
  window.addEventListener("popstate", follow);
  window.addEventListener("hashchange", follow);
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
  document.head.append(style);
  document.body.replaceChildren(frame);
  frame.focus();
  return true;
}
