/*
 * Answers the health probe and the question of the caller's country as the site's settings say.
 * The settings are read at each request, so a change to them shows without new routes.
 */
import { Router } from "express";
import type { LocalService } from "../localService";
import type { SiteSettings } from "./sites";

/** What an app asks before it chooses a site, and to see whether the service is there. */
export function siteRoutes({ clock }: LocalService, settings: SiteSettings): Router {
  const router = Router();
  const delay = () =>
    new Promise<void>((resolve) => {
      if (settings.delayMs > 0) clock.scheduler.setTimeout(resolve, settings.delayMs);
      else resolve();
    });

  router.get("/healthz", async (_request, response) => {
    await delay();
    // Set before the answer is chosen, so a redirect carries the header too. A redirect goes
    // before `status`.
    if (settings.country !== undefined) response.set("x-wb-country", settings.country);
    if (settings.redirect !== undefined) response.redirect(settings.redirect);
    else response.status(settings.status).json({ status: settings.status < 300 ? "ok" : "down" });
  });

  router.get("/v1/geo", async (_request, response) => {
    await delay();
    response.json({ country: settings.geo });
  });
  return router;
}
