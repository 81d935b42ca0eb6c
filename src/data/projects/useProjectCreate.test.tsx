import { byRole, press, type } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { Pressable } from "react-native";
import { expect, test } from "vitest";
import { shellFeed } from "../feed/shellFeed";
import { useProjectCreate } from "./useProjectCreate";

function Page() {
  const { nodes, startEmpty } = useProjectCreate();
  return (
    <>
      <Pressable role="button" aria-label="New" onPress={() => startEmpty()} />
      {nodes}
    </>
  );
}

const field = () => document.querySelector("input") as HTMLInputElement;

test("a project whose reply was lost is offered again by its name, and made once", async () => {
  const { service, advance } = await renderWithService(<Page />, {
    scenario: "busy",
    prepare: ({ services }) => services.scope.get(shellFeed).refresh(),
  });
  const made = () => service.projects.ownedBy("usr_mara").filter(({ name }) => name === "my-tides");
  const operation = "project.CreateProject";
  service.trouble.call({ operation, cut: true, afterEffect: true, times: 3 });

  await press(byRole("button", "New"));
  await type(field(), "my tides");
  await press(byRole("button", "Create"));
  await advance(5000);
  await press(byRole("button", "New"));
  expect(field().value).toBe("my tides");
  await press(byRole("button", "Create"));
  await advance(5000);
  expect(made()).toHaveLength(1);

  await press(byRole("button", "New"));
  expect(field().value).toBe("");
});
