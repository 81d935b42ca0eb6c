/**
 * Stands first in every page that the app shows in a frame, and speaks with the app around it, as
 * `previewFrame.ts` of the contract says. Outside the app's frame it does nothing. The page's own
 * scripts run beside it, so it only ever carries what they may know anyhow.
 */
export const frameScript = (status: number) => `<script>(() => {
  // A window that may be read is this one, or a page of the same site that has a frame of its own.
  try {
    if (parent.location.href) return;
  } catch {}
  // On a phone a bar shows only while the page moves. Contrast themes keep theirs.
  if (!matchMedia("(forced-colors: active)").matches) {
    document.documentElement.style.scrollbarWidth = "none";
  }
  let ordered = false;
  const tell = (kind, url, more) => parent.postMessage({ kind, url, ...more }, "*");
  const run = (script) => (0, eval)(script);
  // The app speaks with the page as on a phone, where a web view brings both of this along.
  window.ReactNativeWebView = { postMessage: (text) => tell("message", undefined, { text }) };
  if (window.name) run(window.name);
  const go = (url) => {
    ordered = true;
    location.replace(url);
    ordered = false;
  };
  tell("status", location.href, { status: ${status} });

  addEventListener("message", ({ source, data }) => {
    if (source !== parent) return;
    if (data?.kind === "run") run(data.script);
    if (data?.kind !== "navigate") return;
    const [page, anchor] = data.url.split("#");
    go(data.url);
    // A mere change of the anchor would not load, and the app waits for a load.
    if (anchor !== undefined && page === location.href.split("#")[0]) location.reload();
  });
  window.navigation?.addEventListener("navigate", (event) => {
    const { destination, navigationType, hashChange, formData, downloadRequest } = event;
    // While a page loads, each step it takes by itself counts as a replacement.
    const leaves = new URL(destination.url).origin !== location.origin;
    if (ordered || formData || downloadRequest !== null) return;
    if (navigationType !== "push" && !leaves) return;
    if (destination.sameDocument && !hashChange) return;
    event.preventDefault();
    if (hashChange) {
      go(destination.url);
      tell("location", destination.url);
    } else tell("open_window", destination.url);
  });
  // What would open elsewhere never becomes a navigation of this frame.
  addEventListener("click", (event) => {
    const link = event.composedPath().find((node) => node.href && node.protocol);
    if (!link || event.defaultPrevented || link.protocol === "javascript:") return;
    const here = !link.target || link.target === "_self";
    if (here && /^https?:$/.test(link.protocol)) return;
    event.preventDefault();
    tell("open_window", link.href);
  });
  window.open = (url) => {
    if (url) tell("open_window", new URL(url, location.href).href);
    return null;
  };
  // The app goes back with Escape, and hears no key that is pressed in here.
  addEventListener("keyup", ({ key, isComposing }) => {
    if (key === "Escape" && !isComposing) tell("key");
  });
  history.pushState = (state, unused, url) => {
    history.replaceState(state, unused, url);
    tell("location", location.href);
  };
})()</script>`;
