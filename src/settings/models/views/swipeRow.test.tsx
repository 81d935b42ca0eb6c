/*
 * Checks that focus on the button beneath a row opens that row for someone using keys, but not for
 * someone using a pointer. The small list drops a row on its action and writes into the title
 * which one is open, so the text alone tells the outcome.
 */
import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { act, useState } from "react";
import { expect, onTestFinished, test } from "vitest";
import { SwipeRow } from "./SwipeRow";

function Rows() {
  const [names, setNames] = useState(["gpt-6", "glm-6"]);
  // One name for the whole list, so at most one row is open; undefined means none.
  const [open, setOpen] = useState<string>();
  return (
    <>
      {names.map((name) => (
        <SwipeRow
          key={name}
          title={name === open ? `${name} is open` : name}
          action="Remove"
          actionLabel={`Remove ${name}`}
          open={name === open}
          onOpen={(opens) => setOpen(opens ? name : undefined)}
          onAction={() => setNames(names.filter((each) => each !== name))}
        />
      ))}
    </>
  );
}

test.each([
  ["keys", "glm-6 is open"],
  ["pointer", "glm-6"],
])("when a row goes, the focus opens the next one only for %s", async (means, shown) => {
  const { dataset } = document.documentElement;
  dataset.input = means;
  // Runs even when an expectation fails, so the attribute doesn't leak into the next case.
  onTestFinished(() => {
    delete dataset.input;
  });
  const { host } = await renderWithService(<Rows />);
  await press(byRole("button", "Remove gpt-6"));
  await act(async () => byRole("button", "Remove glm-6").focus());
  // The button's text comes first and the title follows without a space, as in "Removeglm-6 is
  // open".
  expect(host.textContent).toBe(`Remove${shown}`);
});
