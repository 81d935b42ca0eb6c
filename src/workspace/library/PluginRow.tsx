import type { ReactNode } from "react";
import type { Plugin } from "@/core/contract/plugin";
import { Row } from "@/design";
import { useT } from "@/i18n/useT";
import { pluginDesc, sourceKey, statusKey, versionText } from "./libraryItems";

/** One item of the library, as it is: nothing here can be changed. */
export function PluginRow({ plugin, icon }: { plugin: Plugin; icon: ReactNode }) {
  const { t } = useT();
  const facts = [pluginDesc(plugin), versionText(plugin), t(sourceKey(plugin))];
  return (
    <Row
      icon={icon}
      title={plugin.name}
      sub={facts.filter(Boolean).join(" · ")}
      subLines={2}
      wraps
      value={t(statusKey(plugin))}
    />
  );
}
