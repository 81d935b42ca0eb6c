/*
 * Follows a rename that fails, is tried again and succeeds, through the real menu entry and dialog
 * against a test service. What was typed must outlive the failure.
 */
import { byRole, press, type } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { Pressable } from "react-native";
import { expect, test } from "vitest";
import { useSessionActions } from "./useSessionActions";

const session = { session_id: "s", state: "idle", title: "Old" };

/**
 * Looks the entry up anew on each render, so that a press uses the current closure, and renders
 * `dialog`, without which no field would appear.
 */
function Row() {
  const { menu, dialog } = useSessionActions(() => {});
  const rename = menu(session).find(({ label }) => label === "Rename");
  return (
    <>
      <Pressable role="button" aria-label="Rename" onPress={() => rename?.onPress?.()} />
      {dialog}
    </>
  );
}

const field = () => document.querySelector("input") as HTMLInputElement;

test("a title that couldn't be saved stands in the next dialog", async () => {
  const { service, settle } = await renderWithService(<Row />, {
    prepare: ({ service }) => service.sessions.add("usr_mara", session),
  });
  const open = () => press(byRole("button", "Rename"));
  const save = async () => {
    await press(byRole("button", "Save"));
    await settle();
  };
  service.trouble.call({ operation: "session.Rename", cut: true });
  await open();
  expect(field().value).toBe("Old");
  await type(field(), "Why the tide clock is late");
  await save();
  await open();
  expect(field().value).toBe("Why the tide clock is late");
  await save();
  expect(service.sessions.get("usr_mara", "s").record.title).toBe("Why the tide clock is late");
  await open();
  // The session passed in is a constant still titled “Old”, so seeing that here shows that the
  // kept text was dropped after the successful save.
  expect(field().value).toBe("Old");
});
