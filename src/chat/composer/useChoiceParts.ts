import {
  currentPermission,
  permissionChipIcon,
  permissionTitle,
} from "@/common/format/permissionModes";
import { useNavigation } from "@/common/navigation/useNavigation";
import type { ModelChoice } from "@/core/contract/catalog";
import type { Session } from "@/core/contract/session";
import { effortLabel, effortText } from "@/data/models/efforts";
import { modelIcon, modelName } from "@/data/models/modelNames";
import { useLocale } from "@/i18n/useLocale";
import { useT } from "@/i18n/useT";
import type { ComposerParts } from "./composerParts";

/** The composer's chips for the permission mode and the model; none until the session is known. */
export function useChoiceParts(
  session: Session | undefined,
  model: ModelChoice | undefined,
): Pick<ComposerParts, "permission" | "model"> {
  const navigation = useNavigation();
  const locale = useLocale();
  const { t } = useT();
  if (!session) return {};

  const params = { sessionId: session.session_id };
  const mode = currentPermission(session);
  const effort = effortText(effortLabel(model, session.reasoning_effort), locale);
  return {
    permission: {
      icon: permissionChipIcon(mode),
      title: t(permissionTitle(mode)),
      warning: mode === "full",
      onOpen: () => navigation.navigate("ChatPermission", params),
    },
    model: {
      icon: modelIcon(model, model?.name ?? session.model),
      title: [modelName(model, session.model), effort].filter(Boolean).join(" · "),
      onOpen: () => navigation.navigate("ChatModel", params),
    },
  };
}
