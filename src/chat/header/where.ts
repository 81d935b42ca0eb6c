import type { Machine } from "@/core/contract/machine";
import type { Session } from "@/core/contract/session";
import { isLocalExec } from "@/data/account/machines";
import type { IconName } from "@/design/icons/iconSets";
import type { Translator } from "@/i18n/translator";

/** The computer that a session runs on. */
export type Where = { icon: IconName; label: string };

/** `machine` is absent until it is known, and "unavailable" when it couldn't be had. */
export function whereOf(
  session: Session | undefined,
  machine: Machine | "unavailable" | undefined,
  { t }: Pick<Translator, "t">,
): Where {
  const known = machine === "unavailable" ? undefined : machine;
  const label = known?.name || t("Your computer");
  if (known && known.kind !== "cloud_vm") return { icon: deviceIcon(known.kind), label };
  if (!isLocalExec(session)) return { icon: "client-cloud", label: t("Cloud computer") };
  return { icon: "laptop", label: machine === "unavailable" ? t("Device unavailable") : label };
}

function deviceIcon(kind: string | undefined): IconName {
  if (kind === "server") return "server";
  return kind === "mobile" ? "phone" : "laptop";
}
