import { randomBytes } from "node:crypto";
import type { rootNavigation } from "@/shell/navigation/rootNavigation";
import { expect, test } from "./journey";

const MIB = 1024 * 1024;

test("files from the phone arrive in a project of their own, byte for byte", async ({
  phone,
  service,
}) => {
  const video = { name: "pond.mp4", type: "video/mp4", bytes: randomBytes(17 * MIB) };
  const notes = { name: "frogs.txt", type: "text/plain", bytes: Buffer.from("many\n") };
  phone.device.documents = [video, notes];
  await phone.signIn();
  const { rootNavigation: navigation } = phone.exportsOf<{
    rootNavigation: typeof rootNavigation;
  }>("src/shell/navigation/rootNavigation.ts");
  phone.app.engine.call(() =>
    navigation.dispatch({ type: "NAVIGATE", payload: { name: "Upload" } }),
  );
  // The picker opens by itself.
  await phone.see("Set up environment");
  const project = service.projects.ownedBy("usr_mara").at(-1);
  const { files } = service.projects.get("usr_mara", project?.project_id ?? "");
  for (const { name, bytes } of [video, notes]) {
    expect(files.read(`${project?.name}/${name}`).equals(bytes), name).toBe(true);
  }
});
