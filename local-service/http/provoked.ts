import type { Response } from "express";
import type { LocalService } from "../localService";
import { type CallTrouble, type Failure, failureOf } from "../trouble";

/** Thrown inside a call that a trouble switch lets fail. */
export class ProvokedFailure extends Error {
  constructor(readonly failure: Failure) {
    super("provoked");
  }
}

/** Each call is under way up to so much longer. On such a poor line they overtake each other. */
const JITTER_MS = Number(process.env.JITTER_MS ?? 0);

const pass = ({ clock }: LocalService, ms: number) =>
  new Promise<void>((resolve) => clock.scheduler.setTimeout(resolve, ms));

/** Waits as long as a call is under way. */
export async function underWay(service: LocalService): Promise<void> {
  if (JITTER_MS > 0) await pass(service, Math.random() * JITTER_MS);
}

/** Lets a call meet its trouble: it waits, and throws if it is to fail. */
export async function meetTrouble(
  service: LocalService,
  trouble: CallTrouble | undefined,
): Promise<void> {
  if (trouble?.delayMs) await pass(service, trouble.delayMs);
  if (trouble?.hold) await service.trouble.waitForRelease();
  const failure = failureOf(trouble);
  if (failure) throw new ProvokedFailure(failure);
}

export function sendFailure(response: Response, failure: Failure, body: unknown = failure.body) {
  if (failure.cut) {
    response.destroy();
    return;
  }
  response.status(failure.status);
  if (failure.retryAfter !== undefined) response.set("Retry-After", String(failure.retryAfter));
  if (failure.page) response.type("html").send("<!doctype html><title>Not the service</title>");
  else if (body === undefined) response.end();
  else response.json(body);
}
