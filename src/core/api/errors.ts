import { attachmentErrorMsg } from "../attachmentLimits";
import {
  type ErrorBody,
  type ErrorCode,
  ErrorCodeMeta,
  ErrorCodeValues,
} from "../contract/errorCodes";
import type { RealtimeErrorData } from "../contract/frames";
import { isRecord, textOf } from "../contract/outsideData";
import { ownValue } from "../ownValue";
import type { ZhEnMsg } from "../pair";
import {
  ERROR_CODE_MSG,
  ERROR_FALLBACK_MSG,
  ERROR_REASON_MSG,
  HTTP_ABORT_MSG,
  MODEL_CHOICE_UNAVAILABLE,
  MODEL_CHOICE_UNAVAILABLE_MSG,
  NETWORK_ERROR_MSG,
  statusTextMsg,
  UNREADABLE_RESPONSE_MSG,
} from "./errorTexts";

export type ErrorLanguage = "zh" | "en";

/** What every failure of the core has in common. Most also carry `msg`, their text in both languages. */
export class CoreError extends Error {
  constructor(name: string, message: string, options?: ErrorOptions) {
    super(message, options);
    this.name = name;
  }
}

/** A failure on this side, with its text in both languages. */
export class ZhEnError extends CoreError {
  constructor(
    readonly msg: ZhEnMsg,
    options?: ErrorOptions,
  ) {
    super("ZhEnError", msg.zh, options);
  }
}

/** A failure that the service reported, or that an HTTP status stands for. */
export class ApiError extends CoreError {
  constructor(
    /** One of the service's codes; from a realtime frame, whatever it named. */
    readonly code: string,
    message: string,
    /** 0 for a realtime error with an unknown code. */
    readonly status: number,
    /** Missing if something on the way answered in place of the service, such as a proxy. */
    readonly body?: ApiErrorBody,
    /** Seconds. */
    readonly retryAfter?: number,
    readonly msg?: ZhEnMsg,
  ) {
    super("ApiError", message);
  }
}

/** A reply under a good status that tells nothing. */
export class UnreadableReplyError extends ApiError {
  constructor(
    status: number,
    /** The service sends nothing but JSON; a network's login page, say, is something else. */
    readonly isJson: boolean,
  ) {
    const msg = UNREADABLE_RESPONSE_MSG;
    super("INTERNAL", msg.zh, status, undefined, undefined, msg);
  }
}

/** An error body as an `ApiError` keeps it: a realtime frame may name a code that this client doesn't know. */
export type ApiErrorBody = Omit<ErrorBody, "code"> & { code: string };

/** The request didn't reach the service, or its reply didn't arrive. */
export class NetworkError extends CoreError {
  /** Only when the error has no text of its own. */
  readonly msg?: ZhEnMsg;

  constructor(message?: string, options?: ErrorOptions) {
    super("NetworkError", message ?? NETWORK_ERROR_MSG.zh, options);
    if (message === undefined) this.msg = NETWORK_ERROR_MSG;
  }
}

/** The caller aborted the request. */
export class HttpAbortError extends CoreError {
  readonly msg = HTTP_ABORT_MSG;

  constructor() {
    super("HttpAbortError", HTTP_ABORT_MSG.zh);
  }
}

export function isCode<C extends ErrorCode>(
  error: unknown,
  code: C,
): error is ApiError & { readonly code: C } {
  return error instanceof ApiError && error.code === code;
}

/** Whether something isn't there any more. During a deployment a proxy may answer 404 for anything. */
export const isNotFound = (error: unknown): boolean =>
  isCode(error, "NOT_FOUND") && error.body !== undefined;

export function isErrorBody(value: unknown): value is ErrorBody {
  return (
    isRecord(value) && typeof value.code === "string" && Object.hasOwn(ErrorCodeMeta, value.code)
  );
}

/** The code that stands for a reply without an error body. Several codes share a status, hence the exceptions. */
export function statusToCode(status: number): ErrorCode {
  switch (status) {
    case 502:
    case 503:
    case 504:
      return "UPSTREAM_UNAVAILABLE";
    case 429:
      return "RATE_LIMITED";
    case 409:
      return "CONFLICT";
    default:
      return ErrorCodeValues.find((code) => ErrorCodeMeta[code].http === status) ?? "INTERNAL";
  }
}

/** `body` is the parsed reply; one that isn't an error body of a known code is dropped whole. */
export function toApiError(status: number, body: unknown, retryAfter?: number): ApiError {
  if (!isErrorBody(body)) {
    const code = statusToCode(status);
    const msg = statusTextMsg(status, code);
    return new ApiError(code, msg.zh, status, undefined, retryAfter, msg);
  }
  const msg = modelChoiceMsg(body);
  const message = msg?.zh || textOf(body.message) || ErrorCodeMeta[body.code].hint;
  return new ApiError(body.code, message, status, body, retryAfter, msg);
}

/** For the data of a realtime "error" frame, whose code may be one that this client doesn't know. */
export function wsErrorToApiError(data: RealtimeErrorData): ApiError {
  const meta = ownValue(ErrorCodeMeta, data.code);
  const text = textOf(data.message) ?? meta?.hint;
  const msg = modelChoiceMsg(data) ?? (text ? undefined : ERROR_FALLBACK_MSG);
  const body: ApiErrorBody = { code: data.code, message: data.message };
  if (data.details) body.details = data.details;
  return new ApiError(
    data.code,
    msg?.zh ?? text ?? ERROR_FALLBACK_MSG.zh,
    meta?.http ?? 0,
    body,
    undefined,
    msg,
  );
}

/** For a failure that a host reports by its HTTP status, if there was a reply at all. */
export function hostApiError(failure: {
  httpStatus?: number;
  body?: unknown;
}): ApiError | NetworkError {
  return failure.httpStatus ? toApiError(failure.httpStatus, failure.body) : new NetworkError();
}

export function errorMsg(error: unknown): ZhEnMsg | undefined {
  return error instanceof Error && "msg" in error && isPair(error.msg) ? error.msg : undefined;
}

export function errorCodeMsg(code: string): ZhEnMsg | undefined {
  return ownValue(ERROR_CODE_MSG, code);
}

export function errorReasonMsg(code: string, reason: string | undefined): ZhEnMsg | undefined {
  const reasons = reason ? ownValue(ERROR_REASON_MSG, code) : undefined;
  return reasons && reason ? ownValue(reasons, reason) : undefined;
}

/**
 * Chinese prefers the service's own message, which is more exact; English prefers the client's
 * text, since the service writes its messages in Chinese.
 */
export function serverErrorText(
  error: { code: string; message?: string; reason?: string },
  language: ErrorLanguage,
): string | undefined {
  const byReason = errorReasonMsg(error.code, error.reason);
  if (byReason) return byReason[language];
  const byCode = errorCodeMsg(error.code);
  if (language === "en" && byCode) return byCode.en;
  return textOf(error.message) ?? byCode?.[language];
}

/** What the JavaScript engine throws at a fault in the code. Its words are for developers. */
const ENGINE_ERRORS = [TypeError, RangeError, ReferenceError, SyntaxError, URIError];

/** The text of whatever was thrown. Screens take theirs from `i18n`, which knows the reader's language. */
export function errorText(error: unknown, language: ErrorLanguage = "zh"): string {
  const msg = errorMsg(error);
  if (msg) return msg[language];
  if (error instanceof ApiError) {
    const { code, message, body } = error;
    return refusalText({ code, message, details: body?.details }, language);
  }
  if (ENGINE_ERRORS.some((kind) => error instanceof kind)) return ERROR_FALLBACK_MSG[language];
  if (error instanceof Error) return error.message;
  return isErrorBody(error) ? refusalText(error, language) : String(error);
}

function refusalText(body: ApiErrorBody, language: ErrorLanguage): string {
  return (
    reasonMsg(body)?.[language] ?? serverErrorText(body, language) ?? ERROR_FALLBACK_MSG[language]
  );
}

/** What is wrong with a file has a text under any code. */
function reasonMsg(body: ApiErrorBody): ZhEnMsg | undefined {
  const reason = detail(body, "reason");
  return attachmentErrorMsg(reason, body.details) ?? errorReasonMsg(body.code, reason);
}

/** Tells whether a request failed because its model can't be used through the plan, and in which harness. */
export function modelChoiceUnavailable(error: unknown): { harness?: string } | null {
  const body = error instanceof ApiError ? error.body : error;
  if (!isErrorBody(body) || !modelChoiceMsg(body)) return null;
  const harness = detail(body, "harness");
  return harness ? { harness } : {};
}

/** A field of the body's details, if it is a text with something in it. */
export function detail(body: { details?: unknown } | undefined, name: string): string | undefined {
  return isRecord(body?.details) ? textOf(body.details[name]) : undefined;
}

/** Why the service refused a call, where it says more than the code does. */
export const errReason = (error: unknown): string | undefined =>
  error instanceof ApiError ? detail(error.body, "reason") : undefined;

/** What the texts of these codes say is no more than that one may try again. */
const VAGUE: readonly string[] = [
  "INVALID_ARGUMENT",
  "RATE_LIMITED",
  "ENV_NOT_READY",
  "STALE_EPOCH",
  "CONFLICT",
  "UPSTREAM_UNAVAILABLE",
  "INTERNAL",
] satisfies ErrorCode[];

/** Whether `errorText` tells of a refusal what helps, or that nothing does. */
export function saysWhatHelps(error: unknown): boolean {
  if (!(error instanceof ApiError) || !error.body) return false;
  const { code } = error.body;
  const isClear = errorCodeMsg(code) !== undefined && !VAGUE.includes(code);
  return isClear || reasonMsg(error.body) !== undefined;
}

function modelChoiceMsg(body: { code: string; details?: unknown }): ZhEnMsg | undefined {
  return body.code === "INVALID_ARGUMENT" && detail(body, "reason") === MODEL_CHOICE_UNAVAILABLE
    ? MODEL_CHOICE_UNAVAILABLE_MSG
    : undefined;
}

function isPair(value: unknown): value is ZhEnMsg {
  return isRecord(value) && typeof value.zh === "string" && typeof value.en === "string";
}
