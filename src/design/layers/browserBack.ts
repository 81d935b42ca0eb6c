/** What the navigator keeps of an entry is its page's id. Two entries of one page differ in `spare`. */
type Entry = { id?: string; spare?: boolean } | null;

type Layers = {
  /** Whether anything is open within the page. */
  isOpen(): boolean;
  /** Closes the top one; false if none wants to. */
  close(): boolean;
};

/**
 * Lets the browser's Back close a menu or dialog before it leaves the page. The first one that opens
 * adds a spare entry for its page to the history, so that there is something to go back from, and stays
 * on it. The navigator knows nothing of this: here its own steps are corrected for the spare entry.
 */
function createBrowserBack({ history, location }: Window) {
  const [push, replace, go] = [history.pushState, history.replaceState, history.go].map((method) =>
    method.bind(history),
  ) as [History["pushState"], History["replaceState"], History["go"]];
  let layers: Layers | undefined;
  let entry: Entry = history.state;
  let address = location.href;
  let moving = false;

  const note = (state: Entry) => {
    entry = state;
    address = location.href;
  };
  const expect = () => {
    if (!layers?.isOpen() || moving || !entry?.id || entry.spare) return;
    push({ ...entry, spare: true }, "");
    note(history.state);
  };

  history.pushState = (state, title, url) => {
    // The next page takes the spare entry's place.
    (entry?.spare ? replace : push)(state, title, url);
    note(state);
    expect();
  };
  history.replaceState = (state, title, url) => {
    replace(entry?.spare ? { ...state, spare: true } : state, title, url);
    note(history.state);
  };
  history.go = (steps = 0) => {
    moving = true;
    go(steps < 0 && entry?.spare ? steps - 1 : steps);
  };

  window.addEventListener("popstate", (event) => {
    const left = entry;
    moving = false;
    entry = history.state;
    if (!left?.id || left.id !== entry?.id) {
      note(entry);
      expect();
      return;
    }
    event.stopImmediatePropagation();
    if (location.href !== address) replace(entry, "", address);
    if (entry.spare) return;
    // Nothing was open any more: the press was meant for the page.
    if (!layers?.isOpen() || !layers.close()) go(-1);
    // Another layer may lie beneath. Its spare entry is still there.
    else setTimeout(() => layers?.isOpen() && !entry?.spare && go(1));
  });
  return {
    listen(given: Layers) {
      layers = given;
    },
    /** To be called whenever a layer has opened. */
    expect,
  };
}

export const browserBack = createBrowserBack(window);
