import type { HttpRequest, Runtime } from "../ports";
import { ApiError, HttpAbortError, NetworkError, toApiError } from "./errors";
import { UNREADABLE_RESPONSE_MSG } from "./errorTexts";

/** The parsed body of a successful reply, and its text for whoever needs a copy. */
export type Reply = { value: unknown; text: string };

/** One request and its whole reply; whatever goes wrong comes out as an error of the family. */
export async function exchange(http: Runtime["http"], request: HttpRequest): Promise<Reply> {
  const { status, headers, text } = await transfer(http, request);
  const value = parseBody(text);
  if (status < 200 || status > 299) throw toApiError(status, value, retryAfterSeconds(headers));
  if (value === undefined) {
    const msg = UNREADABLE_RESPONSE_MSG;
    throw new ApiError("INTERNAL", msg.zh, status, undefined, undefined, msg);
  }
  return { value, text };
}

/** Undefined when the text is no JSON; an empty body counts as an empty object. */
export function parseBody(text: string): unknown {
  if (text === "") return {};
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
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
