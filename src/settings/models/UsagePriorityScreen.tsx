import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import type { LoadState } from "@/common/load/useLoadState";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { Lead } from "@/common/views/pageParts";
import { MutedRow } from "@/common/views/rowParts";
import { saveSetting } from "@/core/api/saveSetting";
import type { ModelConfig } from "@/core/contract/account";
import { Group, Row, type RowProps, Screen, Switch, useTheme } from "@/design";
import type { Translator } from "@/i18n/translator";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { ToastPage } from "../kit/ToastPage";
import { UnloadedPage } from "../kit/UnloadedPage";
import { usePlus } from "../kit/usePlus";
import { useSettingChoice } from "../kit/useSettingChoice";
import {
  isPlanOn,
  movesOn,
  orderSources,
  type SourceItem,
  sourceItems,
  splitByoks,
} from "./modelSources";
import { useModelConfig, useModelsChanged } from "./useModelConfig";
import { SourceLogo } from "./views/SourceLogo";

/** In which order what pays for models is used up, and what happens when one of it is. */
export function UsagePriorityScreen() {
  const { t } = useT();
  const config = useModelConfig();
  const { view } = usePlus();
  useModalHeader();
  if (!config.data) return <UnloadedPage load={config} />;
  const sources = orderSources(sourceItems(config.data, isPlanOn(view, config.data)));
  return (
    <ToastPage>
      <Screen grouped>
        <Lead>
          {t(
            "When several sources offer the same model, usage comes from the top of this list first.",
          )}
        </Lead>
        <Group
          footer={t(
            "Claude subscriptions only run Radiza Duze. A source is never swapped for a different model.",
          )}
        >
          {sources.map((source, index) => (
            <RankRow
              key={`${source.kind} ${source.id}`}
              icon
              iconSlot={RANK_SLOT}
              n={index + 1}
              logo={<SourceLogo kind={source.kind} mark={source.mark} />}
              title={source.name}
              sub={lineOf(source, t)}
              mono={source.kind === "key"}
            />
          ))}
          {sources.length === 0 ? <MutedRow title={t("Nothing here yet")} /> : null}
        </Group>
        <MoveOn config={config} hasKeys={splitByoks(config.data).keys.length > 0} />
      </Screen>
    </ToastPage>
  );
}

function lineOf({ kind, sub }: SourceItem, t: Translator["t"]): string {
  if (kind === "subscription") return [t("Subscription"), sub].filter(Boolean).join(" · ");
  return kind === "plus" ? t(sub) : sub;
}

type MoveOnProps = { config: LoadState<ModelConfig>; hasKeys: boolean };

/** Whether a turn goes on with the next source by itself. */
function MoveOn({ config, hasKeys }: MoveOnProps) {
  const { t } = useT();
  const { api } = useServices();
  const changed = useModelsChanged();
  const stored = config.data !== undefined && movesOn(config.data);
  const { choice: on = stored, choose } = useSettingChoice(async (enabled: boolean) => {
    const saved = await saveSetting({
      save: () => api.call("account.SetManagedFallback", { enabled }),
      read: () => api.call("account.GetModelConfig", {}),
      isSaved: ({ fallback_to_managed }) => Boolean(fallback_to_managed) === enabled,
    });
    config.setData(saved);
    changed();
  }, changed);

  const note = on
    ? t(
        "When a source runs out or fails, the turn continues on the next one with the same model. If none has it, you’re asked first.",
      )
    : t(
        "Off: when a source runs out or fails, the turn stops and asks you to switch source or model.",
      );
  return (
    <Group footer={hasKeys ? note : t("Add an API key to use this.")}>
      <Row
        title={t("Move on automatically")}
        trailing={
          <Switch
            value={on}
            disabled={!hasKeys}
            onValueChange={choose}
            label={t("Move on automatically")}
          />
        }
      />
    </Group>
  );
}

/** The place in the list, the logo and the gap between them. */
const RANK_SLOT = 56;

type RankRowProps = Pick<RowProps, "title" | "sub" | "trailing" | "iconSlot"> & {
  /** For the group, which begins the line above the row where its text begins. */
  icon: true;
  n: number;
  logo: ReactNode;
  mono?: boolean;
};

/** A row with its place in the list. */
function RankRow({ n, logo, mono, ...row }: RankRowProps) {
  const { color } = useTheme();
  return (
    <Row
      {...row}
      subMono={mono}
      subLines={1}
      icon={
        <View style={styles.rank}>
          <Text style={[styles.number, { color: color.textTertiary }]}>{n}</Text>
          <View style={styles.logo}>{logo}</View>
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({
  rank: { flexDirection: "row", alignItems: "center", width: RANK_SLOT },
  number: { width: 16, fontSize: 13, textAlign: "center", fontVariant: ["tabular-nums"] },
  logo: { flex: 1, alignItems: "flex-end" },
});
