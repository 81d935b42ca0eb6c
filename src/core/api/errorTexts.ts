import { type ErrorCode, ErrorCodeMeta } from "../contract/errorCodes";
import type { ZhEnMsg } from "../pair";

export const HTTP_ABORT_MSG: ZhEnMsg = { zh: "请求已取消", en: "Request canceled" };

export const NETWORK_ERROR_MSG: ZhEnMsg = {
  zh: "网络连接失败，请检查网络后重试",
  en: "Network connection failed. Check your network and try again",
};

export const UNREADABLE_RESPONSE_MSG: ZhEnMsg = {
  zh: "服务返回了无法识别的内容，请稍后重试",
  en: "The service returned a response we couldn’t read. Try again shortly",
};

export const ERROR_FALLBACK_MSG: ZhEnMsg = { zh: "发生错误", en: "Something went wrong" };

export const MODEL_CHOICE_UNAVAILABLE = "model_choice_unavailable";
export const MODEL_CHOICE_UNAVAILABLE_MSG: ZhEnMsg = {
  zh: "这个模型暂时不能在当前 Agent 里通过 Plus 使用，请换一个模型或模型来源",
  en: "This model can’t be used through Plus in this agent right now. Choose another model or model source",
};
export const MODEL_CHOICE_UNAVAILABLE_TEXT = MODEL_CHOICE_UNAVAILABLE_MSG.zh;

/** For failures that the service named. `statusTextMsg` words some of them otherwise on purpose. */
export const ERROR_CODE_MSG: Readonly<Record<ErrorCode, ZhEnMsg>> = {
  UNAUTHENTICATED: {
    zh: ErrorCodeMeta.UNAUTHENTICATED.hint,
    en: "Your session expired. Sign in again",
  },
  FORBIDDEN: { zh: ErrorCodeMeta.FORBIDDEN.hint, en: "You don’t have permission to do this" },
  NOT_FOUND: { zh: ErrorCodeMeta.NOT_FOUND.hint, en: "This item doesn’t exist or was deleted" },
  INVALID_ARGUMENT: {
    zh: ErrorCodeMeta.INVALID_ARGUMENT.hint,
    en: "Something you entered isn’t valid. Check it and try again",
  },
  ENTITLEMENT_REQUIRED: {
    zh: ErrorCodeMeta.ENTITLEMENT_REQUIRED.hint,
    en: "You need an active plan. Subscribe or renew",
  },
  PLAN_REQUIRED: { zh: ErrorCodeMeta.PLAN_REQUIRED.hint, en: "Get Plus to run this" },
  LIMIT_EXCEEDED: { zh: ErrorCodeMeta.LIMIT_EXCEEDED.hint, en: "You’ve reached the limit" },
  RATE_LIMITED: { zh: ErrorCodeMeta.RATE_LIMITED.hint, en: "Too many requests. Try again later" },
  ENV_NOT_READY: {
    zh: ErrorCodeMeta.ENV_NOT_READY.hint,
    en: "Your cloud server isn’t ready yet (starting, resuming, or stopped). Try again later",
  },
  STALE_EPOCH: {
    zh: ErrorCodeMeta.STALE_EPOCH.hint,
    en: "This session was updated elsewhere. Refresh and try again",
  },
  CONFLICT: {
    zh: ErrorCodeMeta.CONFLICT.hint,
    en: "This can’t be done right now. Refresh and try again",
  },
  FOLDER_NOT_AUTHORIZED: {
    zh: ErrorCodeMeta.FOLDER_NOT_AUTHORIZED.hint,
    en: "This computer hasn’t been allowed to access this project’s local folder",
  },
  NOT_IMPLEMENTED: { zh: ErrorCodeMeta.NOT_IMPLEMENTED.hint, en: "Coming soon" },
  UPSTREAM_UNAVAILABLE: {
    zh: ErrorCodeMeta.UPSTREAM_UNAVAILABLE.hint,
    en: "The service is temporarily unavailable. Try again shortly",
  },
  INTERNAL: {
    zh: ErrorCodeMeta.INTERNAL.hint,
    en: "Something went wrong on our side. Try again shortly",
  },
};

const PLAN_REASONS: Readonly<Record<string, ZhEnMsg>> = {
  no_subscription: {
    zh: "还没有开通 Plus，开通后即可使用",
    en: "You’re not on Plus yet. Get Plus to use this",
  },
  expired: {
    zh: "Plus 已到期，续费后即可继续使用",
    en: "Your Plus plan has expired. Renew to keep using it",
  },
  retained: {
    zh: "云主机已停机保留，续费后恢复",
    en: "Your cloud server is stopped and kept. Renew to resume",
  },
  region_mismatch: {
    zh: "当前地区不能使用这个套餐",
    en: "This plan isn’t available in your region",
  },
};

/** For failures whose details also give a reason: by code, then by reason. */
export const ERROR_REASON_MSG: Readonly<Record<string, Readonly<Record<string, ZhEnMsg>>>> = {
  ENTITLEMENT_REQUIRED: PLAN_REASONS,
  PLAN_REQUIRED: PLAN_REASONS,
  UNAUTHENTICATED: {
    device_revoked: {
      zh: "这台电脑已被移除，请重新登录",
      en: "This computer was removed. Sign in again",
    },
    pairing_token_invalid: {
      zh: "配对码无效或已过期，请重新获取",
      en: "This pairing code is invalid or expired. Get a new one",
    },
    machine_credential_invalid: {
      zh: "这台设备的凭据已失效，请重新登录",
      en: "This device’s credentials are no longer valid. Sign in again",
    },
  },
  INVALID_ARGUMENT: {
    [MODEL_CHOICE_UNAVAILABLE]: MODEL_CHOICE_UNAVAILABLE_MSG,
    too_large: { zh: "文件太大，超过了上限", en: "This file is too large" },
    cshare_corrupt: {
      zh: "会话包已损坏，无法导入",
      en: "This session file is damaged and can’t be imported",
    },
    unsupported_version: {
      zh: "不支持这个版本的会话包",
      en: "This session file version isn’t supported",
    },
    unsupported_format: { zh: "文件格式不支持", en: "This file format isn’t supported" },
  },
  NOT_FOUND: {
    machine_not_found: {
      zh: "找不到这台设备，或你没有权限使用它",
      en: "This device wasn’t found, or you don’t have access to it",
    },
    no_cloud_machine: { zh: "还没有云主机", en: "You don’t have a cloud server yet" },
  },
  FORBIDDEN: {
    machine_settings_local_only: {
      zh: "这台设备的设置只能在它自己的客户端里修改",
      en: "This device’s settings can only be changed in its own app",
    },
  },
  CONFLICT: {
    machine_revoked: { zh: "这台设备已被移除", en: "This device was removed" },
    machine_offline: {
      zh: "执行设备不在线，请等它重新连接后再试",
      en: "The device isn’t online. Try again after it reconnects",
    },
    no_replica: {
      zh: "这台设备上还没有这个项目，请先在这台设备上建项目",
      en: "This project isn’t on this device yet. Set it up on this device first",
    },
    exec_disabled: {
      zh: "这台电脑没有允许执行，请在电脑上开启执行",
      en: "Execution isn’t allowed on this computer. Turn it on in that computer’s app",
    },
    team_not_available: { zh: "团队工作区暂未开放", en: "Team workspaces are coming soon" },
    already_imported: { zh: "这个会话已经导入过了", en: "This session was already imported" },
    project_not_on_cloud: {
      zh: "这个项目只在电脑上，不能移到云主机",
      en: "This project only exists on a computer and can’t move to the cloud server",
    },
  },
  ENV_NOT_READY: {
    helper_outdated: {
      zh: "这台电脑上的客户端版本过旧，请升级后重试",
      en: "The app on that computer is out of date. Update it and try again",
    },
    no_local_folder: {
      zh: "这台电脑上找不到这个项目的文件夹",
      en: "This project’s folder wasn’t found on that computer",
    },
    runtime_outdated: {
      zh: "运行环境版本过旧，请稍后重试",
      en: "The runtime is out of date. Try again later",
    },
  },
};

/** For replies without a readable error body, which are known by their status alone. */
export function statusTextMsg(status: number, code: string): ZhEnMsg {
  if (status >= 500) {
    return {
      zh: "服务暂时不可用，请稍后重试",
      en: "The service is temporarily unavailable. Try again shortly.",
    };
  }
  switch (code) {
    case "UNAUTHENTICATED":
      return { zh: "登录已过期，请重新登录", en: "Your session expired. Please sign in again" };
    case "FORBIDDEN":
      return { zh: "没有权限执行这个操作", en: "You don’t have permission to do this" };
    case "NOT_FOUND":
      return { zh: "内容不存在或已被删除", en: "This item doesn’t exist or was deleted" };
    case "RATE_LIMITED":
      return { zh: "请求过于频繁，请稍后再试", en: "Too many requests. Please try again later" };
    default:
      return {
        zh: `请求失败（${status}），请稍后重试`,
        en: `Request failed (${status}). Try again shortly`,
      };
  }
}

export function statusText(status: number, code: string): string {
  return statusTextMsg(status, code).zh;
}
