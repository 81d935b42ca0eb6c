/*
 * Answers each path of a small fixed table with a short placeholder page, titled and worded in the
 * language the browser asks for; a further entry in the table is all that a further route takes.
 */
import { Router } from "express";
import { languageOf, page } from "./page";

const pages = {
  "/legal/terms": { en: "Terms of Service", zh: "服务条款" },
  "/legal/privacy": { en: "Privacy Policy", zh: "隐私政策" },
  "/cn": { en: "Documentation", zh: "文档" },
};

const note = {
  en: "This is the local service. The real page stands on the site of the cloud service.",
  zh: "这是本地服务。正式页面在云服务的网站上。",
};

/** What the app's links lead to in a local run. */
export function linkedPages(): Router {
  const router = Router();
  for (const [path, titles] of Object.entries(pages)) {
    router.get(path, (request, response) => {
      const lang = languageOf(request);
      response.send(page(lang, titles[lang], `<p>${note[lang]}</p>`));
    });
  }
  return router;
}
