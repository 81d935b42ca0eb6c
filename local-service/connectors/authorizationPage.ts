/*
 * Shows a page for an open connection attempt and handles the answer. Showing it leaves the
 * attempt open, while answering spends it, whether the answer is yes or no. GitHub and Gmail
 * grants are stored at once; for other providers the app gets a token that it must hand in through
 * FinishConnect. The outcome travels in the query of the address that leads back, which comes from
 * the attempt and not from the request.
 */
import { type Request, type Response, Router } from "express";
import { isoTime } from "../clock";
import { escapeHtml, languageOf, page } from "../http/page";
import { parseBody } from "../http/parseBody";
import type { Language } from "../language";
import type { LocalService } from "../localService";
import type { ConnectAttempt } from "./connectAttempts";
import { MAIL_READING, offeredConnector } from "./offeredConnectors";

const texts = {
  en: {
    title: (name: string) => `Connect ${name}`,
    note: (name: string) =>
      `This is the local service, not ${name}. Nothing is connected outside this machine.`,
    asks: "Corvane asks for access to this account:",
    may: "Your agent may then",
    reading: "Read your mail",
    readingNote: "Without it your agent can only send.",
    allow: "Allow",
    cancel: "Cancel",
    spent: "This page can’t be used any more",
    spentNote: "It has expired or was used already. Go back to the app and connect again.",
    done: "You can go back to the app",
    doneNote: "Your answer has been saved. You can close this page.",
  },
  zh: {
    title: (name: string) => `连接 ${name}`,
    note: (name: string) => `这是本地服务，不是 ${name}。不会连接这台电脑以外的任何账号。`,
    asks: "Corvane 请求访问这个账号：",
    may: "允许后，Agent 可以",
    reading: "读取你的邮件",
    readingNote: "不勾选时，Agent 只能发送邮件。",
    allow: "允许",
    cancel: "取消",
    spent: "这个页面已失效",
    spentNote: "它已过期或已使用过。请回到应用重新连接。",
    done: "可以回到应用了",
    doneNote: "你的选择已保存，可以关闭这个页面。",
  },
};

/** Where somebody allows or refuses a connection, in place of the outside service's own page. */
export function authorizationRoutes(service: LocalService): Router {
  const { accounts, connectAttempts, connectors, clock } = service;
  const router = Router();

  router.get("/connect/:id", (request, response) => {
    const lang = languageOf(request);
    // Looking doesn't spend the attempt, so the page can be loaded again until it expires.
    const attempt = connectAttempts.open.find(request.params.id);
    if (attempt) response.send(form(lang, attempt, accounts.find(attempt.userId)?.email ?? ""));
    else refuse(lang, response);
  });

  router.post("/connect/:id", parseBody, (request: Request<{ id: string }>, response: Response) => {
    // Taken before anything else, so a second submission finds nothing and gets the 410 page.
    const attempt = connectAttempts.open.take(request.params.id);
    const account = attempt && accounts.find(attempt.userId);
    if (!account) {
      refuse(languageOf(request), response);
      return;
    }
    const { decision, reading } = request.body ?? {};
    const { provider, tier } = attempt;
    const trouble = connectAttempts.nextReturn;
    // Cleared at once, so it troubles a single return. An expired page doesn't get this far and
    // leaves it for the next valid answer.
    connectAttempts.nextReturn = undefined;
    // "twice" and "omitted" change only how the browser gets back, not the outcome. Any other
    // value is a reason to fail with.
    const reason = trouble === "twice" || trouble === "omitted" ? undefined : trouble;

    const answer = new URLSearchParams();
    const storesGrant = provider === "github" || provider === "gmail";
    if (!storesGrant) answer.set("connector", provider);
    // A reason set beforehand wins even over "allow", and then no grant is made.
    if (reason !== undefined || decision !== "allow") {
      answer.set("status", "error");
      answer.set("reason", reason ?? "access_denied");
    } else if (storesGrant) {
      // Browsers send "on" for a ticked checkbox and nothing for an empty one, so a form without
      // the checkbox counts as no reading.
      const allowed = { provider, tier, reading: reading === "on" };
      connectors.of(account.user_id).connect(account, allowed, isoTime(clock.wall()));
      answer.set("status", "connected");
    } else {
      answer.set("status", "pending");
      // The token carries the whole attempt, so FinishConnect can compare its user with the
      // caller.
      answer.set("finish", connectAttempts.finished.add(attempt).id);
    }
    // For example "/oauth/github/callback?status=connected", but
    // "/oauth/connector/callback?connector=notion&status=pending&finish=…", all after returnTo.
    const back = `${attempt.returnTo}/oauth/${storesGrant ? provider : "connector"}/callback?${answer}`;
    // With 303 the browser follows with a GET instead of posting the form again.
    if (trouble === undefined || reason !== undefined) response.redirect(303, back);
    else response.send(doneOnly(languageOf(request), trouble === "twice" ? back : undefined));
  });
  return router;
}

function refuse(lang: Language, response: Response) {
  const { spent, spentNote } = texts[lang];
  response.status(410).send(page(lang, spent, `<p>${spentNote}</p>`));
}

function form(lang: Language, { provider, tier }: ConnectAttempt, email: string): string {
  const t = texts[lang];
  const offered = offeredConnector(provider);
  const name = offered?.name ?? provider;
  const isMail = provider === "gmail";
  // Tools that need reading are left out of the list for mail, since they hang on the checkbox
  // below it.
  const tools = (offered?.tools ?? []).filter(({ id }) => !isMail || !MAIL_READING.includes(id));
  const reading = `<label><input type="checkbox" name="reading" checked>
    <span>${t.reading}<small>${t.readingNote}</small></span></label>`;
  // The form names no action, so it posts to the address of the page itself, which holds the
  // attempt's id.
  return page(
    lang,
    t.title(name),
    `<p>${t.asks}<br><strong>${escapeHtml(email)}</strong></p>
    <form method="post">
      <p>${t.may}</p>
      <ul>${tools.map(({ label }) => `<li>${escapeHtml(label[lang] ?? "")}</li>`).join("")}</ul>
      ${isMail && tier === "read_send" ? reading : ""}
      <button name="decision" value="allow">${t.allow}</button>
      <button class="quiet" name="decision" value="cancel">${t.cancel}</button>
    </form>
    <small>${t.note(name)}</small>`,
  );
}

/** Leaves the app to find out by itself, or leads back a second time: first in a frame, then here. */
function doneOnly(lang: Language, back?: string): string {
  const { done, doneNote } = texts[lang];
  // The frame calls the way back once, and only when that has loaded does the whole window go
  // there, so the app gets the same answer twice.
  const again = back
    ? `<iframe hidden src="${escapeHtml(back)}"></iframe>
      <script>document.querySelector("iframe").onload = () => location.replace(${JSON.stringify(back)})</script>`
    : "";
  return page(lang, done, `<p>${doneNote}</p>${again}`);
}
