import { fieldsOf, jsonOf, textOf } from "@/core/contract/outsideData";
import type { SystemNotification } from "./pushNative";
import type { PushData } from "./pushPort";

const TEXTS = ["notification_id", "ref", "kind", "category", "dismiss_ref"] as const;
const NUMBERS = ["count", "badge"] as const;

/** Reads what the service sent along, a record or its JSON; nothing if it is neither. */
export function parsePushData(value: unknown): PushData | undefined {
  if (typeof value === "string") return parsePushData(jsonOf(value));
  if (typeof value !== "object" || value === null) return undefined;
  const fields = value as Record<string, unknown>;
  const data: PushData = {};
  for (const name of TEXTS) {
    const text = textOf(fields[name]);
    if (text) data[name] = text;
  }
  for (const name of NUMBERS) {
    const number = numberOf(fields[name]);
    if (number !== undefined) data[name] = number;
  }
  return data;
}

function numberOf(value: unknown): number | undefined {
  const number = typeof value === "string" && /^\d+$/.test(value) ? Number(value) : value;
  return typeof number === "number" && Number.isFinite(number) ? number : undefined;
}

/** The service's data of a notification, wherever the system has put them. */
export function payloadOf({ request }: SystemNotification): PushData | undefined {
  const trigger = fieldsOf(request.trigger);
  const places = [
    trigger.payload, // from Apple
    request.content.data,
    fieldsOf(trigger.remoteMessage).data, // from Google
  ];
  for (const place of places) {
    const data = parsePushData(fieldsOf(place).wb);
    if (data) return data;
  }
  return undefined;
}

export const titleOf = ({ request }: SystemNotification): string | undefined =>
  textOf(request.content.title);
