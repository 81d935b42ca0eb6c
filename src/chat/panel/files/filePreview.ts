import { ApiError } from "@/core/api/errors";
import { textKey } from "@/i18n/textKey";
import type { Translator } from "@/i18n/translator";
import { chatErrorText } from "../../session/chatErrorText";

/** A page has a source too; a picture has only its preview. */
export type PreviewKind = "markup" | "binary";

const MARKUP = new Set(["html", "htm", "svg"]);
const BINARY = new Set(["png", "jpg", "jpeg", "gif", "webp"]);

/** How a web view can show a file; not at all for most. Only an iPhone's shows a PDF. */
export function filePreviewKind(path: string, platform: string): PreviewKind | undefined {
  const name = path.split("/").at(-1) ?? "";
  const ending = name.lastIndexOf(".") > 0 ? (name.split(".").at(-1) ?? "").toLowerCase() : "";
  if (MARKUP.has(ending)) return "markup";
  return BINARY.has(ending) || (ending === "pdf" && platform === "ios") ? "binary" : undefined;
}

export const initialFileView = (path: string, platform: string): "source" | "preview" =>
  filePreviewKind(path, platform) === "binary" ? "preview" : "source";

export const RUNTIME_OUTDATED = textKey(
  "Your cloud computer’s runtime is out of date and can’t preview files yet. Try again after it updates.",
);

export function filePreviewError(error: unknown, translator: Translator): string {
  const isOutdated =
    error instanceof ApiError &&
    error.code === "ENV_NOT_READY" &&
    error.body?.details?.reason === "runtime_outdated";
  return isOutdated ? translator.t(RUNTIME_OUTDATED) : chatErrorText(error, translator);
}
