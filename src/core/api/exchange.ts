import type { Entry } from "../contract/entry";
import type { HttpRequest, Runtime } from "../ports";
import { HttpAbortError, NetworkError, toApiError, UnreadableReplyError } from "./errors";
import { parseBody, readReply } from "./readReply";

/** The record of a successful reply, and its text for whoever needs a copy. */
export type Reply = {
  value: object;
  text: string;
  /** When the service wrote it, as the header says. */
  date?: string;
};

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
  if (value === undefined) throw new UnreadableReplyError(status, parseBody(text) !== undefined);
  return { value, text, date: headerOf(headers, "date") };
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
  const value = headerOf(headers, "retry-after")?.trim() ?? "";
  return /^\d+$/.test(value) && Number(value) > 0 ? Number(value) : undefined;
}

function headerOf(headers: Record<string, string>, wanted: string): string | undefined {
  const name = Object.keys(headers).find((header) => header.toLowerCase() === wanted);
  return name === undefined ? undefined : headers[name];
}
