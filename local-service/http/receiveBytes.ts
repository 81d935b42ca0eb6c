import { buffer } from "node:stream/consumers";
import type { ErrorRequestHandler, Request } from "express";
import type { LocalService } from "../localService";
import { ServiceError } from "../serviceError";
import { meetTrouble, ProvokedFailure, sendFailure } from "./provoked";

/**
 * The body of a PUT to an address that is its own permit. `name` is the one under which trouble is
 * asked for. Gives nothing when the caller broke off.
 */
export async function receiveBytes(
  service: LocalService,
  request: Request,
  name: string,
): Promise<Buffer | undefined> {
  // A storage is another party: a client that shows it the service's token has a fault.
  if (request.get("Authorization")) {
    throw new ServiceError("INVALID_ARGUMENT", { reason: "unexpected_authorization" });
  }
  // While it waits nothing is read, so that a large upload stands still on its way.
  const failure = await meetTrouble(service, service.trouble.takeCall(name)).catch((e) => e);
  const bytes = await buffer(request).catch(() => undefined);
  if (bytes && failure) throw failure;
  return bytes;
}

/** For routers of a storage: sends the failures that were asked for. */
export const answerProvoked: ErrorRequestHandler = (error, _request, response, next) => {
  if (error instanceof ProvokedFailure) sendFailure(response, error.failure);
  else next(error);
};
