import type { Entry } from "../contract/entry";
import type { HttpRequest, Runtime } from "../ports";
import { ApiError, HttpAbortError, NetworkError, toApiError } from "./errors";
import { UNREADABLE_RESPONSE_MSG } from "./errorTexts";
import { parseBody, readReply } from "./readReply";

/** The record of a successful reply, and its text for whoever needs a copy. */
export type Reply = { value: object; text: string };

/**
 * One request and its whole reply, which must be a record that the entry can use. Whatever goes wrong
 * comes out as an error of the family.
 */
export async function exchange(
  http: Runtime["http"],
  request: HttpRequest,
  entry: Entry,
): Promise<Reply> {
  const { status, headers, text } = await transfer(http, request);
  if (status < 200 || status > 299) {
    throw toApiError(status, parseBody(text), retryAfterSeconds(headers));
  }
  const value = readReply(text, entry);
  if (value === undefined) {
    const msg = UNREADABLE_RESPONSE_MSG;
    throw new ApiError("INTERNAL", msg.zh, status, undefined, undefined, msg);
  }
  return { value, text };
}

async function transfer(http: Runtime["http"], request: HttpRequest) {
  const { signal } = request;
  try {
    const response = await http.send(request);
    const text = await response.text();
    if (!signal?.aborted) return { status: response.status, headers: response.headers, text };
  } catch (cause) {
    if (!signal?.aborted) throw new NetworkError(undefined, { cause });
  }
  throw new HttpAbortError();
}

/** The date form is left out: the device's clock may be wrong. */
function retryAfterSeconds(headers: Record<string, string>): number | undefined {
  const name = Object.keys(headers).find((header) => header.toLowerCase() === "retry-after");
  const value = name === undefined ? "" : (headers[name] ?? "").trim();
  return /^\d+$/.test(value) && Number(value) > 0 ? Number(value) : undefined;
}
