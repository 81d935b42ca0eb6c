/*
 * Serves what lies behind the host of an opened desktop link. The label leads to a door, which
 * says whose computer it is and with which epoch it was opened. The page at "/" then opens the
 * stream at "/picture", and one with control posts to "/input". Input changes the desktop, and the
 * computer sends the new picture to the open streams.
 */
import express, { type Request, type Response } from "express";
import { fieldsOf } from "@/core/contract/outsideData";
import { type Serve, sendHtml, sendNote } from "../http/framedPages";
import type { LocalService } from "../localService";
import type { Door } from "./computers";
import type { DesktopInput } from "./desktop";
import { desktopPage } from "./desktopPage";

const parseInput = express.json();

/** The page that shows a desktop live, the stream of its pictures, and what a person does in it. */
export function desktopPages({ computers }: LocalService): Serve {
  return (label, request, response) => {
    const door = computers.behind(label);
    // `false` leaves the request unanswered and tells the caller that the label belongs to no
    // desktop.
    if (!door) return false;
    const { method, path } = request;
    if (path === "/") sendHtml(response, desktopPage(door.epoch !== undefined));
    else if (path === "/picture") streamPictures(door, response, computers.isBlank(door));
    else if (path === "/input" && method === "POST") {
      parseInput(request, response, () => takeInput(door, request, response));
    } else sendNote(response, 404, `There is no ${path} here.`);
    return true;
  };
}

function streamPictures({ computer, epoch }: Door, response: Response, isBlank: boolean): void {
  response.set("Content-Type", "text/event-stream");
  response.flushHeaders();
  // The headers are out and the stream stays open, so the page sees neither a picture nor an
  // error. It isn't counted as a watcher either, so it doesn't keep control alive.
  if (isBlank) return;
  const leave = computer.watch({
    ...(epoch === undefined ? {} : { epoch }),
    show: (picture) => void response.write(`data: ${JSON.stringify(picture)}\n\n`),
    post: (message) => void response.write(`event: post\ndata: ${JSON.stringify(message)}\n\n`),
    cut: () => void response.destroy(),
  });
  // Also runs after `cut`, as destroying the response closes it. If this was the last page with
  // the control's epoch, the minute until control ends starts here.
  response.on("close", leave);
}

/** Only the device that has control now is obeyed. */
function takeInput({ computer, epoch }: Door, request: Request, response: Response): void {
  // Checked for each request, because another device may have taken control since the page was
  // opened.
  if (!computer.obeys(epoch)) {
    response.status(409).end();
    return;
  }
  const sent: readonly unknown[] = Array.isArray(request.body) ? request.body : [];
  for (const input of sent.flatMap(readInput)) computer.desktop.take(input);
  computer.changed();
  response.status(204).end();
}

/**
 * Gives a list of one or none, so `flatMap` drops what it can't read and keeps the rest in order.
 * A click made before the first picture has no scale to divide by; its coordinates arrive as
 * `null` and it is dropped.
 */
function readInput(sent: unknown): DesktopInput[] {
  const { kind, x, y, text } = fieldsOf(sent);
  if (kind === "backspace") return [{ kind }];
  if (kind === "text" && typeof text === "string") return [{ kind, text }];
  if (kind === "click" && typeof x === "number" && typeof y === "number") return [{ kind, x, y }];
  return [];
}
