import { byRole, press, render } from "@testing/render";
import { act, useState } from "react";
import { View } from "react-native";
import { expect, test, vi } from "vitest";
import { Pressable } from "../kit/buttons/Pressable";
import { Overlay } from "../kit/overlays/Overlay";

/**
 * Rows that leave the list once they are pressed, or by the menu that a long press opens; one of them goes
 * `along` with any other.
 */
function List({ along }: { along?: string }) {
  const [rows, setRows] = useState(["one", "two", "three", "four"]);
  const [menu, setMenu] = useState<string>();
  const remove = (row?: string) => setRows(rows.filter((each) => each !== row && each !== along));
  const close = () => setMenu(undefined);
  return (
    <>
      {rows.map((row) => (
        <Pressable
          key={row}
          role="button"
          aria-label={row}
          onPress={() => remove(row)}
          onLongPress={() => setMenu(row)}
        />
      ))}
      <Overlay visible={menu !== undefined} onClose={close} backdrop={{}}>
        <Pressable
          role="menuitem"
          aria-label="Delete"
          onPress={() => {
            close();
            remove(menu);
          }}
        />
      </Overlay>
    </>
  );
}

/** Each answers something else, and leaves once it is pressed. */
function Cards() {
  const [open, setOpen] = useState(["first", "second"]);
  return (
    <>
      <Pressable role="button" aria-label="Run" />
      {open.map((card) => (
        <View key={card} role="group">
          <Pressable
            role="button"
            aria-label={card}
            onPress={() => setOpen(open.filter((each) => each !== card))}
          />
        </View>
      ))}
    </>
  );
}

const focus = (element: HTMLElement) => act(async () => element.focus());
const focusIs = (name: string) =>
  act(() =>
    vi.waitFor(() => expect(document.activeElement?.getAttribute("aria-label")).toBe(name)),
  );

test("the control beside one that vanishes takes the focus from it", async () => {
  await render(<List />);
  await focus(byRole("button", "two"));
  await press(byRole("button", "two"));
  await focusIs("one");
  await press(byRole("button", "one"));
  await focusIs("three");
});

test("in a list that is read upwards that is the row above, which comes later in the page", async () => {
  const { host } = await render(<List />);
  host.dataset.reads = "upwards";
  await focus(byRole("button", "two"));
  await press(byRole("button", "two"));
  await focusIs("three");
  await press(byRole("button", "three"));
  await focusIs("four");
  await press(byRole("button", "four"));
  await focusIs("one");
});

test("what vanishes with it doesn’t mislead", async () => {
  await render(<List along="four" />);
  await focus(byRole("button", "three"));
  await press(byRole("button", "three"));
  await focusIs("two");
});

test("but none that answers something else, as the button of another card does", async () => {
  await render(<Cards />);
  await focus(byRole("button", "second"));
  await press(byRole("button", "second"));
  await focusIs("Run");
});

test("so does the row beside one that its own menu deletes", async () => {
  await render(<List />);
  const row = byRole("button", "three");
  await focus(row);
  await act(async () => {
    row.dispatchEvent(new MouseEvent("contextmenu", { bubbles: true, cancelable: true }));
  });
  await focusIs("Delete");
  await press(byRole("menuitem", "Delete"));
  await focusIs("two");
});
