/*
 * Shows the authorisation page and acts on what is decided there. The GET writes the app's request
 * into hidden fields of a form, and the POST gets it back together with the chosen account and the
 * decision. Both check the request before anything else, since the answer goes to the address it
 * names. The outcome, a code or an error, travels in the query of a redirect to that address,
 * along with the state.
 */
import { type Request, type Response, Router } from "express";
import { escapeHtml, page } from "../http/page";
import { parseBody } from "../http/parseBody";
import type { Language } from "../language";
import type { LocalService } from "../localService";
import type { Params } from "../params";
import { failureOf } from "../trouble";
import type { Account } from "./accounts";

const texts = {
  en: {
    title: "Sign in to Corvane",
    wants: "Corvane wants to sign in on this device:",
    as: "Continue as",
    go: "Continue",
    refuse: "Cancel",
    note: "This is the local service. The accounts are made up, and nothing leaves this machine.",
    unsound: "This sign-in link isn’t valid. Go back to the app and try again.",
  },
  zh: {
    title: "登录 Corvane",
    wants: "Corvane 请求在这台设备上登录：",
    as: "使用以下账号继续",
    go: "继续",
    refuse: "取消",
    note: "这是本地服务。账号都是虚构的，数据不会离开这台电脑。",
    unsound: "登录链接无效，请回到应用重试。",
  },
};

/** The console's page on which somebody lets an app sign them in. */
export function signInRoutes(service: LocalService): Router {
  const router = Router();

  router.get("/desktop-auth", (request, response) => {
    const asked = request.query;
    const lang = asked.lang === "zh" ? "zh" : "en";
    if (refuseUnsound(service, asked, response)) return;
    response.send(page(lang, texts[lang].title, form(lang, asked, service.accounts.all)));
  });

  router.post("/desktop-auth", parseBody, async (request: Request, response: Response) => {
    // Without the page's own two fields, what remains is the app's request as the GET received it,
    // ready for the same check and for authorize.
    const { account, decision, ...asked } = request.body ?? {};
    // The hidden fields have been through the browser, so the check on the GET says nothing about
    // them now. It must come before the redirect below, which uses redirect_uri as it stands.
    if (refuseUnsound(service, asked, response)) return;
    const trouble = service.trouble.takeCall("gateway.Return");
    if (trouble?.hold) await service.trouble.waitForRelease();
    const answer = new URLSearchParams();
    const provoked = failureOf(trouble)?.body?.code;
    // This trouble isn't reported as an error: the app gets the code "none" with the state
    // "another", and has to notice for itself that the state isn't its own.
    if (provoked === "state_mismatch") answer.set("code", "none");
    else if (provoked !== undefined) answer.set("error", provoked);
    else if (decision !== "continue") answer.set("error", "access_denied");
    else if (service.accounts.find(account)) {
      // A real code is issued just here, after trouble, a refusal and an unknown account have been
      // ruled out.
      answer.set("code", service.gateway.authorize(account, asked));
    } else answer.set("error", "unknown_account");
    answer.set("state", provoked === "state_mismatch" ? "another" : String(asked.state ?? ""));
    // Status 303 makes the browser follow with a GET. The question mark is simply appended, so an
    // accepted address must have no query of its own; a refusal gives
    // "…/desktop/callback?error=access_denied&state=the-state".
    response.redirect(303, `${asked.redirect_uri}?${answer}`);
  });
  return router;
}

/** An address that isn't the app's own must not be returned to, so the page itself says what is wrong. */
function refuseUnsound(service: LocalService, asked: Params, response: Response): boolean {
  // True means that the response has been sent, so the caller must return at once.
  if (!service.gateway.faultOf(asked)) return false;
  const lang = asked.lang === "zh" ? "zh" : "en";
  const text = `<p>${texts[lang].unsound}</p>`;
  response.status(400).send(page(lang, texts[lang].title, text));
  return true;
}

function form(lang: Language, asked: Params, accounts: readonly Account[]): string {
  const t = texts[lang];
  // Every parameter is carried over, known or not, and names are escaped like values because both
  // come from the link. One given twice arrives as a list and is joined: "1" and "2" become "1,2".
  const hidden = Object.entries(asked)
    .map(([name, value]) => {
      return `<input type="hidden" name="${escapeHtml(name)}" value="${escapeHtml(String(value))}">`;
    })
    .join("");
  const choices = accounts
    .map(({ user_id, display_name, email }, index) => {
      // The first account is chosen beforehand, so pressing Continue straight away still sends
      // one.
      const checked = index === 0 ? " checked" : "";
      return `<label><input type="radio" name="account" value="${escapeHtml(user_id)}"${checked}>
        <span><b>${escapeHtml(display_name)}</b><small>${escapeHtml(email)}</small></span></label>`;
    })
    .join("");
  // Both buttons are called "decision", and the browser sends the value of the one that was
  // pressed.
  return `<form method="post" action="/desktop-auth">${hidden}
    <p>${t.wants} <b>${escapeHtml(String(asked.device_name ?? ""))}</b></p>
    <fieldset><legend>${t.as}</legend>${choices}</fieldset>
    <button name="decision" value="continue">${t.go}</button>
    <button name="decision" value="refuse" class="quiet">${t.refuse}</button>
    <p><small>${t.note}</small></p></form>`;
}
