/*
 * Serves one HTML page per sign-in: GET shows the form and POST takes the answer. Both ask
 * `underWay` for the sign-in, so an unknown, ended or expired id gets the same refusal. The answer
 * is written to the shared `SignIn` object, by ending it as failed or succeeded or by storing what
 * has to be pasted in the app.
 */
import { type Request, type Response, Router } from "express";
import { escapeHtml, languageOf, page } from "../http/page";
import { parseBody } from "../http/parseBody";
import type { Language } from "../language";
import type { LocalService } from "../localService";
import { connectAccount } from "./signInOperations";
import type { SignIn } from "./signIns";

const NAMES: Readonly<Record<string, string>> = { chatgpt: "ChatGPT", claude: "Claude" };

/**
 * The keys `code` and `address` must keep the names of the two pasting proofs, because the POST
 * handler picks the text with `t[signIn.proof]`.
 */
const texts = {
  en: {
    title: (name: string) => `Connect ${name}`,
    note: (name: string) =>
      `This is the local service, not ${name}. It needs no password, and nothing is connected outside this machine.`,
    asks: "Your cloud computer asks to use this subscription.",
    enter: "Code in the app",
    otherCode: "That isn’t the code that the app shows.",
    allow: "Authorize",
    deny: "Deny",
    spent: "This page can’t be used any more",
    spentNote: "The sign-in has ended. Go back to the app and connect again.",
    done: "You can go back to the app",
    doneNote: "Your answer has been passed on. You can close this page.",
    code: "Copy this code and paste it in the app:",
    address:
      "Copy this address and paste it in the app. A real sign-in leaves it in the address bar:",
  },
  zh: {
    title: (name: string) => `连接 ${name}`,
    note: (name: string) =>
      `这是本地服务，不是 ${name}。不需要密码，也不会连接这台电脑以外的任何账号。`,
    asks: "你的云主机请求使用这个订阅。",
    enter: "应用中的代码",
    otherCode: "这不是应用中显示的代码。",
    allow: "授权",
    deny: "拒绝",
    spent: "这个页面已失效",
    spentNote: "登录已结束。请回到应用重新连接。",
    done: "可以回到应用了",
    doneNote: "你的选择已传达，可以关闭这个页面。",
    code: "复制这个代码，粘贴到应用中：",
    address: "复制这个地址，粘贴到应用中。真实登录时，它会留在浏览器的地址栏里：",
  },
};

/** Where somebody allows the cloud computer to use their subscription, in place of the provider's own page. */
export function signInPages(service: LocalService): Router {
  const { signIns } = service;
  const router = Router();

  router.get("/subscription-sign-in/:id", (request, response) => {
    const lang = languageOf(request);
    const signIn = signIns.underWay(request.params.id);
    if (signIn) response.send(form(lang, signIn));
    else refuse(lang, response);
  });

  router.post(
    "/subscription-sign-in/:id",
    parseBody,
    (request: Request<{ id: string }>, response: Response) => {
      const lang = languageOf(request);
      const t = texts[lang];
      const signIn = signIns.underWay(request.params.id);
      if (!signIn) {
        refuse(lang, response);
        return;
      }
      // `begin` sets "en", and `refusePaste` later words its error in this language, so it has to
      // follow the page that the person really saw.
      signIn.language = lang;
      // A missing body leaves `decision` undefined, which counts as a denial below, like every
      // value but "allow".
      const { decision, user_code = "" } = request.body ?? {};
      const done = `<p>${t.doneNote}</p>`;
      if (decision !== "allow") {
        signIns.end(signIn, "failed");
        response.send(page(lang, t.done, done));
      } else if (signIn.proof !== "user_code") {
        // This doesn't end the sign-in: it moves to "awaiting_code" and keeps the same string in
        // `pasted`.
        const pasted = escapeHtml(signIns.askForPaste(signIn));
        response.send(page(lang, t.done, `<p>${t[signIn.proof]}</p><pre>${pasted}</pre>`));
      } else if (String(user_code).trim().toUpperCase() !== signIn.login.user_code) {
        response.status(400).send(form(lang, signIn, t.otherCode));
      } else {
        // Connects first, so that an exception here can't leave the sign-in marked as succeeded.
        connectAccount(service, signIn);
        signIns.end(signIn, "succeeded");
        response.send(page(lang, t.done, done));
      }
    },
  );
  return router;
}

function refuse(lang: Language, response: Response) {
  const { spent, spentNote } = texts[lang];
  response.status(410).send(page(lang, spent, `<p>${spentNote}</p>`));
}

function form(lang: Language, { login, proof }: SignIn, fault = ""): string {
  const t = texts[lang];
  const name = NAMES[login.provider ?? ""] ?? "";
  // `required` would also hold back a denial with no code, hence `formnovalidate` on the deny
  // button.
  const field = `<label>${t.enter}<input name="user_code" autocomplete="off" required></label>
    <p role="alert">${fault}</p>`;
  return page(
    lang,
    t.title(name),
    `<p>${t.asks}</p>
    <form method="post">
      ${proof === "user_code" ? field : ""}
      <button name="decision" value="allow">${t.allow}</button>
      <button class="quiet" name="decision" value="deny" formnovalidate>${t.deny}</button>
    </form>
    <small>${t.note(name)}</small>`,
  );
}
