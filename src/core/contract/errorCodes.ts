/** The codes with which the service names a failure. */
export const ErrorCodeValues = [
  "UNAUTHENTICATED",
  "FORBIDDEN",
  "NOT_FOUND",
  "INVALID_ARGUMENT",
  "ENTITLEMENT_REQUIRED",
  "PLAN_REQUIRED",
  "LIMIT_EXCEEDED",
  "RATE_LIMITED",
  "ENV_NOT_READY",
  "STALE_EPOCH",
  "CONFLICT",
  "FOLDER_NOT_AUTHORIZED",
  "NOT_IMPLEMENTED",
  "UPSTREAM_UNAVAILABLE",
  "INTERNAL",
] as const;

export type ErrorCode = (typeof ErrorCodeValues)[number];

/** The HTTP status that the service answers with, and its own words for the failure. Several codes share a status. */
export const ErrorCodeMeta: Readonly<Record<ErrorCode, { http: number; hint: string }>> = {
  UNAUTHENTICATED: { http: 401, hint: "登录已失效，请重新登录" },
  FORBIDDEN: { http: 403, hint: "没有权限执行此操作" },
  NOT_FOUND: { http: 404, hint: "要找的内容不存在或已被删除" },
  INVALID_ARGUMENT: { http: 400, hint: "填写的内容有误，请检查后重试" },
  ENTITLEMENT_REQUIRED: { http: 402, hint: "需要有效套餐，请购买或续费" },
  PLAN_REQUIRED: { http: 402, hint: "开通 Plus 后即可运行" },
  LIMIT_EXCEEDED: { http: 429, hint: "已达到数量上限" },
  RATE_LIMITED: { http: 429, hint: "操作太频繁，请稍后再试" },
  ENV_NOT_READY: { http: 409, hint: "云主机还没准备好（开通中、恢复中或已停机），请稍后再试" },
  STALE_EPOCH: { http: 409, hint: "会话已在其他地方更新，请刷新后重试" },
  CONFLICT: { http: 409, hint: "当前状态下无法执行此操作，请刷新后重试" },
  FOLDER_NOT_AUTHORIZED: { http: 409, hint: "这台电脑还没有授权访问该项目的本地目录" },
  NOT_IMPLEMENTED: { http: 501, hint: "该功能暂未开放" },
  UPSTREAM_UNAVAILABLE: { http: 503, hint: "服务暂时不可用，请稍后重试" },
  INTERNAL: { http: 500, hint: "服务出了点问题，请稍后重试" },
};

/** The JSON body of a failed reply. */
export type ErrorBody = {
  code: ErrorCode;
  message?: string;
  details?: Record<string, unknown>;
};
