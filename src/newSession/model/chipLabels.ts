import {
  newSessionPermission,
  permissionChipIcon,
  permissionTitle,
} from "@/common/format/permissionModes";
import type { PermissionMode } from "@/core/contract/values/sessions";
import { ownValue } from "@/core/ownValue";
import { EFFORT_LABELS } from "@/data/models/efforts";
import type { Translator } from "@/i18n/translator";

type Chosen = { permission?: PermissionMode; model?: string; effort?: string };

/** The bar's chips show only a glyph; this is what is read out for them. */
export function composeChipLabels({ permission, model, effort }: Chosen, t: Translator["t"]) {
  const mode = newSessionPermission({ permission_mode: permission });
  const effortLabel = effort && t(ownValue(EFFORT_LABELS.other, effort) ?? effort);
  const runsWith = [model, effortLabel].filter(Boolean).join(" · ");
  return {
    attach: t("Attach"),
    permission: `${t("Permissions")}: ${t(permissionTitle(mode))}`,
    model: runsWith ? `${t("Select model")}: ${runsWith}` : t("Select model"),
  };
}

export function permissionChip(permission: PermissionMode | undefined) {
  const mode = newSessionPermission({ permission_mode: permission });
  return { icon: permissionChipIcon(mode), warning: mode === "full" };
}
