import { ownValue } from "./ownValue";
import type { ZhEnMsg } from "./pair";

/** For one message. */
export const ATTACH_MAX_COUNT = 10;

const INCOMPLETE: ZhEnMsg = {
  zh: "附件没有上传完整，请重新上传",
  en: "The attachment didn’t finish uploading. Upload it again",
};

const NEEDS_UPGRADE: ZhEnMsg = {
  zh: "云主机需要升级后才能发送文件",
  en: "Your cloud server needs an upgrade to send files",
};

/** By the reason that the service gives when it refuses a message or fails to read an attachment. */
const TEXTS: Readonly<Record<string, ZhEnMsg>> = {
  images_not_supported: {
    zh: "当前 Agent 不支持图片",
    en: "This agent doesn’t support images",
  },
  image_download_failed: {
    zh: "图片读取失败，请重新上传",
    en: "Couldn’t read the image. Upload it again",
  },
  attachment_download_failed: {
    zh: "文件没能下载到云主机，请重新上传",
    en: "Couldn’t download the file to the cloud server. Upload it again",
  },
  attachment_needs_desktop: {
    zh: "本机执行的任务请在桌面客户端里添加文件",
    en: "For tasks running on this computer, add files in the desktop app",
  },
  attachment_too_large: {
    zh: "附件超过大小上限（图片 5 MB、文件 25 MB，可生成总览图时视频 500 MB）",
    en: "Attachment is over the size limit (images 5 MB, files 25 MB, videos 500 MB when an overview image can be generated)",
  },
  too_many_attachments: {
    zh: `一条消息最多 ${ATTACH_MAX_COUNT} 个附件`,
    en: `Up to ${ATTACH_MAX_COUNT} attachments per message`,
  },
  attachments_too_large: {
    zh: "附件合计不超过 100 MB",
    en: "Attachments can total up to 100 MB",
  },
  attachment_not_uploaded: INCOMPLETE,
  attachment_size_mismatch: INCOMPLETE,
};

/** Nothing for a reason that doesn't concern attachments. */
export function attachmentErrorMsg(
  reason: string | undefined,
  details?: Readonly<Record<string, unknown>>,
): ZhEnMsg | undefined {
  // The service gives this reason for any capability that a computer lacks.
  if (reason === "capability_not_available") {
    return details?.capability === "supports_file_attachments" ? NEEDS_UPGRADE : undefined;
  }
  return reason ? ownValue(TEXTS, reason) : undefined;
}

export function attachmentErrorText(
  reason: string | undefined,
  details?: Readonly<Record<string, unknown>>,
  language: keyof ZhEnMsg = "zh",
): string | undefined {
  return attachmentErrorMsg(reason, details)?.[language];
}
