import { createDevice, startApp } from "@testing/testApp";
import { expect, onTestFinished, test, vi } from "vitest";
import { toApiError } from "@/core/api/errors";
import { printingReport, report } from "./report";

function printing() {
  const lines: unknown[][] = [];
  const port = printingReport({
    error: (...parts) => lines.push(["error", ...parts]),
    log: (...parts) => lines.push(["log", ...parts]),
  });
  return { port, lines };
}

test("a failed call of the app is a plain line, and a hook that throws an error", async () => {
  const { port, lines } = printing();
  const spies = [
    vi.spyOn(report, "thrown").mockImplementation(port.thrown),
    vi.spyOn(report, "failedCall").mockImplementation(port.failedCall),
  ];
  onTestFinished(() => {
    for (const spy of spies) spy.mockRestore();
  });
  const { services, signIn } = await startApp(createDevice());
  await signIn("usr_mara");
  await services.api.call("session.GetSession", { session_id: "nope" }).catch(() => {});
  const fault = new TypeError("no such thing");
  services.scope.onClear(() => Promise.reject(fault));
  await services.scope.clear();
  expect(lines).toEqual([
    ["log", "[api] session.GetSession failed: 404 NOT_FOUND"],
    ["error", "[guarded]", fault],
  ]);
});

test("what the service said isn't printed, nor again what React has printed", () => {
  const { port, lines } = printing();
  const refused = toApiError(400, { code: "INVALID_ARGUMENT", message: "bad key sk-123" });
  port.failedCall("account.GetMe", refused);
  port.thrown("guarded", refused);
  port.thrown("guarded", { access_token: "sk-123" });
  port.thrown("screen Home", new TypeError("no such thing"), { printedByReact: true });
  expect(lines).toEqual([
    ["log", "[api] account.GetMe failed: 400 INVALID_ARGUMENT"],
    ["error", "[guarded]", "400 INVALID_ARGUMENT"],
    ["error", "[guarded]", "thrown object"],
    ["log", "[screen Home] caught the TypeError above"],
  ]);
});
