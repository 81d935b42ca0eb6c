import { expect, test } from "vitest";
import { pageTarget } from "./pageTarget";

test.each([
  ["/settings/?tab=x", { name: "Settings" }],
  ["/settings/models#keys", { name: "ModelsKeys" }],
  ["/projects/", { name: "Projects" }],
  ["/projects/ab_c-1/", { name: "Project", params: { projectId: "ab_c-1" } }],
])("%s opens a page", (path, target) => {
  expect(pageTarget(path)).toEqual(target);
});

test.each([
  "/",
  "/Settings",
  "/projects/a.b",
  "/projects/a/b",
  "/constructor",
  "settings",
  "//settings",
  "/settings\\",
  "/settings ",
  "/javascript:alert(1)",
  "https://example.com/settings",
  `/settings?${"x".repeat(200)}`,
])("%s opens none", (path) => {
  expect(pageTarget(path)).toBeUndefined();
});
