/*
 * Lets browser windows act as phones over HTTP. A window holds an event stream open to receive
 * pushes and posts its state back, while the tray page has a stream of its own that only says that
 * something changed. Both kinds of stream are set up by the same helper and let go when the
 * response closes. All handlers work on the service's one Pushes, and those that alter a phone
 * directly must announce it themselves.
 */
import { type Request, type Response, Router } from "express";
import type { LocalPhoneState } from "@/core/contract/localPush";
import { languageOf } from "../http/page";
import { parseBody } from "../http/parseBody";
import type { LocalService } from "../localService";
import { ServiceError } from "../serviceError";
import { trayPage } from "./trayPage";

/** The phone's side of pushes. See the README beside this file. */
export function pushRoutes(service: LocalService): Router {
  const { pushes } = service;
  const router = Router();

  router.get("/local/push", (request, response) => {
    response.send(trayPage(service, languageOf(request)));
  });

  router.get("/local/push/changes", (_request, response) => {
    const send = startEvents(response);
    // The function that listen returns becomes the close handler, so a page that goes away is no
    // longer called.
    response.on(
      "close",
      pushes.listen(() => send("message", {})),
    );
    // Whoever was cut off has missed some.
    send("message", {});
  });

  router.get("/local/push/:token/events", ({ params, query }, response) => {
    // The window counts as open from here, but not as in front until it says so through the state
    // route.
    const close = pushes.phone(params.token).open(String(query.window), startEvents(response));
    response.on("close", close);
  });

  router.post("/local/push/:token/state", parseBody, (request: Request, response: Response) => {
    const told: LocalPhoneState = request.body ?? {};
    pushes.phone(String(request.params.token)).tell(told);
    // Phone.tell alters badge and window without telling anyone, so without this call an open tray
    // page would keep showing the old badge.
    pushes.changed();
    response.status(204).end();
  });

  router.get("/local/push/:token/pushes/:id", ({ params }, response) => {
    const push = pushes.find(params.id);
    if (!push) throw new ServiceError("NOT_FOUND");
    response.json(push);
  });

  /** The user presses one in the tray. */
  router.post("/local/push/:token/pushes/:id", ({ params }, response) => {
    // Looks among all pushes ever sent, not in the tray, so a second press of the same push still
    // finds it.
    const push = pushes.find(params.id);
    if (!push) throw new ServiceError("NOT_FOUND");
    // Needed only for the redirect. If the token has no registered device, the origin is empty and
    // the Location stays on this service.
    const device = pushes.devices.find(({ apns_token }) => apns_token === params.token);
    const opened = pushes.phone(params.token).press(push);
    pushes.changed();
    // Without content the browser stays on the tray.
    if (opened) response.status(204).end();
    else response.redirect(303, `${device?.appOrigin ?? ""}/#push=${push.id}`);
  });
  return router;
}

/** Makes the reply an event stream. */
function startEvents(response: Response): (event: string, data: unknown) => void {
  response.set("Content-Type", "text/event-stream");
  // Writing at once sends the headers, so the client sees the stream open before the first event.
  // The browser is told to reconnect 500 ms after a loss.
  response.write("retry: 500\n\n");
  return (event, data) => {
    // JSON.stringify escapes line breaks, so the data stays on one line; the blank line after it
    // ends the event.
    response.write(`event: ${event}\ndata: ${JSON.stringify(data)}\n\n`);
  };
}
