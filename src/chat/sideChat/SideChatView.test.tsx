/*
 * Renders the side chat view against the test service and makes its calls fail, to check where the
 * user's words end up. A chat that can't be opened must hand its draft to the session's composer;
 * a refused question must stay in the list with a reason.
 */
import { byRole, press, type } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { act } from "react";
import { expect, onTestFinished, test } from "vitest";
import { setLocale } from "@/i18n/locale";
import { drafts } from "@/services/remembered/drafts";
import { SideChatView } from "./SideChatView";
import { sideDrafts } from "./sideDrafts";

const view = <SideChatView sessionId="ses_tides" />;

test("when it can’t be opened, what was written is in the session’s composer", async () => {
  const { host, services } = await renderWithService(view, {
    scenario: "busy",
    prepare({ service, services: { scope } }) {
      service.trouble.call({ operation: "session.OpenSideChat", code: "LIMIT_EXCEEDED" });
      scope.get(drafts).set("ses_tides", "First this");
      scope.get(sideDrafts).set("ses_tides", "Out of the queue");
    },
  });
  expect(host.textContent).toContain("Couldn’t open a side chat");
  // The side draft is added after what the composer already held, on a new line, so neither text
  // is lost.
  expect(services.scope.get(drafts).get("ses_tides")).toBe("First this\nOut of the queue");
  expect(services.scope.get(sideDrafts).get("ses_tides")).toBe("");
});

test("a question that wasn’t taken says why, in the language of the moment", async () => {
  onTestFinished(() => setLocale("en"));
  const { host, settle, service, draw } = await renderWithService(view, { scenario: "busy" });
  const field = document.querySelector("textarea");
  if (!field) throw new Error("no field");
  await type(field, "  ");
  expect(byRole("button", "Send side chat").getAttribute("aria-disabled")).toBe("true");
  await type(field, " What is left?\n");
  service.trouble.call({ operation: "session.SendSideChatMessage", code: "LIMIT_EXCEEDED" });
  await press(byRole("button", "Send side chat"));
  await settle();
  // The box is emptied although the send failed: the question now lives in the list as a failed
  // turn, with its own retry.
  expect(field.value).toBe("");
  expect(byRole("alert").textContent).toMatch(/limit/i);
  // The alert's text is worked out while rendering, so switching the locale rewords a failure that
  // is already shown.
  await act(async () => setLocale("zh-CN"));
  expect(byRole("alert").textContent).toContain("已达到数量上限");

  // Closed and opened again, it is still there.
  await draw(null);
  await draw(view);
  expect(host.textContent).toContain("What is left?");
});
