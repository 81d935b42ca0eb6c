import { silenceResizeObserver } from "@testing/silenceResizeObserver";
import { expect, onTestFinished, test, vi } from "vitest";
import { ListPlace } from "./listPlace";

silenceResizeObserver();

// Views are tested as a browser draws them, so this is `listPlace.web`.
test.each([
  ["many rows have come", 8000, 500, 8460],
  ["the user has scrolled", 0, 100, 60],
])(
  "a browser’s list is moved from where it stands, though %s since it last told",
  (_name, come, scrolledTo, expected) => {
    // The test's page has none.
    vi.stubGlobal("CSS", { escape: (text: string) => text });
    const list = document.createElement("div");
    list.innerHTML = '<div><div id="row"></div></div>';
    document.body.append(list);
    onTestFinished(() => list.remove());
    Object.defineProperty(list, "offsetHeight", { value: 600 });
    /** Counted from the newest end, as is the list's offset. */
    let endOfRow = 700;
    list.getBoundingClientRect = () => new DOMRect(0, 0, 300, 600);
    const row = list.querySelector("#row") as Element;
    row.getBoundingClientRect = () => new DOMRect(0, 500 - endOfRow + list.scrollTop, 300, 100);

    const place = new ListPlace({
      list: () => ({
        scrollToOffset({ offset }) {
          list.scrollTop = offset;
        },
        getScrollableNode: () => list,
      }),
      rows: { endsOf: () => undefined, furthest: 0 },
      now: () => 0,
      later() {},
    });
    list.scrollTop = 500;
    place.scrolled(500);
    place.keep({ key: "row" });
    endOfRow += come;
    list.scrollTop = scrolledTo;
    place.moveBy(-40);
    expect(list.scrollTop).toBe(expected);
  },
);
