import { expect, test } from "vitest";
import type { Machine } from "@/core/contract/machine";
import { osLabel } from "./machines";

test.each<[Partial<Machine>, string]>([
  [{ platform: "macos", os_version: "26.1" }, "macOS 26.1"],
  [{ platform: "linux", os_name: "Debian" }, "Debian"],
  [{ platform: "linux", os_name: " ", os_version: "13" }, "Linux 13"],
  [{ platform: "constructor" }, ""],
])("%o runs “%s”", (fields, label) => {
  expect(osLabel({ machine_id: "m", ...fields })).toBe(label);
});
