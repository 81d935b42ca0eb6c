import { type ErrorBody, type ErrorCode, ErrorCodeMeta } from "@/core/contract/errorCodes";

/** A refusal in the service's own form. Its texts are Chinese, as the service's are. */
export class ServiceError extends Error {
  readonly code: ErrorCode;
  readonly details: Record<string, unknown> | undefined;

  constructor(code: ErrorCode, details?: Record<string, unknown>, message?: string) {
    super(message ?? ErrorCodeMeta[code].hint);
    this.name = "ServiceError";
    this.code = code;
    this.details = details;
  }

  get status(): number {
    return ErrorCodeMeta[this.code].http;
  }

  get body(): ErrorBody {
    const body: ErrorBody = { code: this.code, message: this.message };
    if (this.details) body.details = this.details;
    return body;
  }
}
