/** What the navigator keeps of an entry is its page's id. A page's spare entry has the same one. */
type Entry = { id?: string; spare?: boolean } | null;

/** All that can be closed within a page. */
type Layers = {
  isOpen(): boolean;
  /** Closes the top one; false if none wants to. */
  close(): boolean;
};

let layers: Layers | undefined;
let makeRoom = () => {};

export const browserBack = {
  listen(given: Layers) {
    layers = given;
  },
  /** To be called whenever a layer has opened. */
  opened: () => makeRoom(),
  start: startBrowserBack,
};

/**
 * Lets the browser's Back close a menu or dialog before it leaves the page. The first one that opens
 * adds a spare entry for its page to the history, so that there is something to go back from, and stays
 * on it. The navigator knows nothing of this: its own steps are corrected here. It has to start before
 * the navigator does, to hear first of a step through the history.
 */
function startBrowserBack() {
  const { history, location } = window;
  const push = history.pushState.bind(history);
  const replace = history.replaceState.bind(history);
  const go = history.go.bind(history);
  let entry: Entry = history.state;
  let address = location.href;
  let moving = false;
  /** The pages that this run has been on; the history may hold others from before a reload. */
  const known = new Set<string>();

  const note = () => {
    entry = history.state;
    address = location.href;
    if (entry?.id) known.add(entry.id);
  };
  makeRoom = () => {
    if (!layers?.isOpen() || moving || !entry?.id || entry.spare) return;
    push({ ...entry, spare: true }, "");
    note();
  };

  history.pushState = (...step) => {
    // The next page takes the spare entry's place.
    (entry?.spare ? replace : push)(...step);
    note();
    makeRoom();
  };
  history.replaceState = (state, ...rest) => {
    replace(entry?.spare ? { ...state, spare: true } : state, ...rest);
    note();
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
      // A sheet has its page's address. It went with a reload, and its step leads nowhere any more.
      const isLeftover = entry?.id && !known.has(entry.id) && location.href === address;
      // Also a leftover is known from now on: the tab may begin with it, and is then still there.
      note();
      if (isLeftover) {
        event.stopImmediatePropagation();
        go(-1);
        return;
      }
      makeRoom();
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
}
