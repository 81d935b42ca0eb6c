/*
 * Builds the Express app as a chain whose order decides what a request meets. Framed pages take
 * their own hosts first. Then come the date, the host check, the browser headers and the control
 * routes, followed by the switch that takes a site down, the linked pages, the subjects' routes
 * and the operations. A request that nobody answers becomes a NOT_FOUND, and errors end as JSON in
 * the last handler.
 */
import express, { type ErrorRequestHandler, type Express, type RequestHandler } from "express";
import { isLoopback } from "../accounts/loginClients";
import { desktopPages } from "../computer/desktopPages";
import type { LocalService } from "../localService";
import { previewPages } from "../previews/previewPages";
import { ServiceError } from "../serviceError";
import type { SiteName } from "../sites/sites";
import { subjects } from "../subjects";
import { controlRoutes } from "./controlRoutes";
import { framedPages } from "./framedPages";
import { linkedPages } from "./linkedPages";
import { operationRoutes } from "./operationRoutes";
import { parseBody } from "./parseBody";

/**
 * The HTTP side of the service, as one of its two sites. Both have the same accounts, tokens and
 * sessions; only their probes differ.
 */
export function createApp(service: LocalService, site: SiteName = "primary"): Express {
  const settings = service.sites[site];
  const app = express();
  app.disable("x-powered-by");
  app.set("etag", false);
  app.use(framedPages(service, [previewPages(service), desktopPages(service)]));
  app.use((_request, response, next) => {
    // Callers see the time of the service's clock, which may differ from the machine's, as when a
    // test moves it.
    response.set("Date", new Date(service.clock.wall()).toUTCString());
    next();
  });
  app.use(refuseOtherNames, allowBrowsers);
  // Stands before the switch below, so a site that is down can still be told to come back.
  app.use(controlRoutes(service));
  app.use((_request, response, next) => {
    // Read on each request. The connection is cut without an answer, so the caller meets a network
    // failure and not an HTTP status.
    if (settings.down) response.destroy();
    else next();
  });
  app.use(linkedPages());
  for (const { routes } of subjects) if (routes) app.use(routes(service, site));
  app.use(parseBody, operationRoutes(service));
  app.use(() => {
    throw new ServiceError("NOT_FOUND", { reason: "no_such_path" });
  });
  // Has to come last: Express passes an error only to handlers that were added after the place
  // where it arose.
  app.use(reportError(service));
  return app;
}

/** Whoever owns a domain can have it lead to this machine: their pages would count as the app's. */
const refuseOtherNames: RequestHandler = (request, response, next) => {
  if (isLoopback(`http://${request.host}`)) next();
  else response.status(421).type("text").send("Reach the local service by 127.0.0.1 or localhost.");
};

/** Lets the app in a browser call from its own port of this machine, and no other page. */
const allowBrowsers: RequestHandler = (request, response, next) => {
  response.set("Cache-Control", "no-store");
  const origin = request.get("Origin");
  // Other origins are still served, but without these headers the browser keeps the answer from
  // their pages.
  if (origin && isLoopback(origin)) {
    response.set({
      "Access-Control-Allow-Origin": origin,
      "Access-Control-Expose-Headers": "Date, Retry-After, x-wb-country",
      Vary: "Origin",
    });
  }
  // A preflight is answered here and goes no further, so the routes added later see no OPTIONS
  // request.
  if (request.method !== "OPTIONS") {
    next();
    return;
  }
  response.set({
    "Access-Control-Allow-Methods": "GET, POST, PUT, PATCH, DELETE",
    "Access-Control-Allow-Headers": request.get("Access-Control-Request-Headers") ?? "",
    "Access-Control-Max-Age": "600",
  });
  response.status(204).end();
};

const reportError =
  ({ log }: LocalService): ErrorRequestHandler =>
  (error, request, response, _next) => {
    let failure = error;
    if (!(failure instanceof ServiceError)) {
      const status = Number(error?.status);
      // An error that brings its own 4xx status counts as a bad request and isn't logged. Without
      // a status the number is NaN, both comparisons fail, and it becomes INTERNAL with a line in
      // the log.
      const unreadable = status >= 400 && status < 500;
      failure = new ServiceError(unreadable ? "INVALID_ARGUMENT" : "INTERNAL");
      if (!unreadable) log(`${request.method} ${request.path} failed: ${error?.stack ?? error}`);
    }
    response.status(failure.status).json(failure.body);
  };
