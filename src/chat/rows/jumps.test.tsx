import { render } from "@testing/render";
import { View } from "react-native";
import { expect, test } from "vitest";
import { Listeners } from "@/core/listeners";
import { JumpCtx, useJumpTarget } from "./jumps";

function Row({ name }: { name: string }) {
  return <View ref={useJumpTarget(name)} tabIndex={0} aria-label={name} />;
}

test("the row that the list was taken to gets the focus, unless somebody writes by then", async () => {
  const jumps = new Listeners<string>();
  const { host } = await render(
    <JumpCtx value={jumps}>
      <Row name="first" />
      <Row name="second" />
      <textarea aria-label="Message" />
    </JumpCtx>,
  );
  const focused = () => document.activeElement?.getAttribute("aria-label");
  jumps.call("first");
  expect(focused()).toBe("first");
  host.querySelector("textarea")?.focus();
  jumps.call("second");
  expect(focused()).toBe("Message");
});
