import { REJECT_TEXT } from "@/common/files/admitFiles";
import { UploadError } from "@/common/files/stagedUpload";
import { CLOUD_UNAVAILABLE_KEY, isPlanError } from "@/data/plan/planError";
import { textKey } from "@/i18n/textKey";
import type { Translator } from "@/i18n/translator";
import { CLOUD_HOST } from "@/services/remembered/hosts";
import type { NewSessionContext, NewSessionSelection } from "../place/placementContext";
import { usableDevice } from "../place/shellChoice";

const PLAN_TEXTS = {
  device: textKey("This session can’t run right now."),
  cloud_use_device: textKey(
    "The cloud host isn’t available right now, so this message hasn’t started. You can change the run location to one of your devices.",
  ),
  cloud: CLOUD_UNAVAILABLE_KEY,
};

export type PlanNotice = keyof typeof PLAN_TEXTS;

/**
 * What to say when the service refused for want of a plan; null for any other failure.
 * A session that is `settled` can't be moved to a device any more.
 */
export function planGateNotice(
  error: unknown,
  { ctx, sel }: { ctx: NewSessionContext; sel: NewSessionSelection },
  settled: boolean,
): PlanNotice | null {
  if (!isPlanError(error)) return null;
  if (sel.host !== CLOUD_HOST) return "device";
  return !settled && usableDevice(ctx, sel.projectId) ? "cloud_use_device" : "cloud";
}

export const planGateText = (notice: PlanNotice, t: Translator["t"]) => t(PLAN_TEXTS[notice]);

export function uploadWhy(error: unknown, { tf, errText }: Translator): string {
  return error instanceof UploadError && error.reason !== "put_failed"
    ? tf(REJECT_TEXT[error.reason], { name: error.message })
    : errText(error);
}
