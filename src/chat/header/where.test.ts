import { expect, test } from "vitest";
import { translatorFor } from "@/i18n/translator";
import { whereOf } from "./where";

const named = (kind: string) => ({ machine_id: "m", kind, name: "Shed" });
const local = { control_side: "local" };

test.each([
  [{}, undefined, "client-cloud Cloud computer"],
  [{}, named("cloud_vm"), "client-cloud Cloud computer"],
  [{}, "unavailable", "client-cloud Cloud computer"],
  [{ control_side: "cloud", run_location: "local" }, undefined, "client-cloud Cloud computer"],
  [{}, named("server"), "server Shed"],
  [{}, named("mobile"), "phone Shed"],
  [{ run_location: "local" }, undefined, "laptop Your computer"],
  [{ tool_exec_site: "local_device" }, "unavailable", "laptop Device unavailable"],
  [local, named("cloud_vm"), "laptop Shed"],
] as const)("a session with %j on %j runs on “%s”", (fields, machine, where) => {
  const session = { session_id: "s", state: "idle", ...fields };
  const { icon, label } = whereOf(session, machine, translatorFor("en"));
  expect(`${icon} ${label}`).toBe(where);
});
