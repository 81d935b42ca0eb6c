import { useState } from "react";
import { loc } from "@/common/format/loc";
import { useLatest } from "@/common/load/useLatest";
import type { LoadState } from "@/common/load/useLoadState";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import { Lead } from "@/common/views/pageParts";
import { MutedRow } from "@/common/views/rowParts";
import type { ConnectorAccess, ConnectorTool } from "@/core/contract/connector";
import { Button, Group, Row, Spinner, Switch } from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { accessErrorKey } from "./connectorTexts";
import type { ConnState } from "./grantState";
import { setTool, toolControl, toolCount } from "./tools";

/** With the signature of the grant for which it was asked. */
export type GrantAccess = ConnectorAccess & { signature: string };

/** A change that failed, or whose reply was lost, and what to tell of it. */
type Failure = { toolId: string; enabled: boolean; text: string };

type ConnectorToolsProps = { access: LoadState<GrantAccess>; state: ConnState };

/** What the agent may do with the account. One tool is switched at a time. */
export function ConnectorTools({ access, state }: ConnectorToolsProps) {
  const { t, tf } = useT();
  const { api } = useServices();
  const [failure, setFailure] = useState<Failure>();
  const { data, error, loading, reload, setData } = access;
  const latest = useLatest(access);

  const { run: toggle, underWay: saving } = useOneAtATime(
    async (before: GrantAccess, toolId: string, enabled: boolean) => {
      const { connector_ref, revision } = before;
      const wanted = setTool(before, toolId, enabled);
      const fail = (text: string) => {
        setData((held) => (held === wanted ? before : held));
        setFailure({ toolId, enabled, text });
      };
      setFailure(undefined);
      setData(wanted);
      try {
        const change = { connector_ref, tool_id: toolId, enabled, revision };
        const saved = await api.call("connector.SetConnectorTool", change);
        setData({ ...before, ...saved });
        // What a load that began before now brings could undo the change on the screen.
        if (latest.current.loading) void reload();
      } catch (error) {
        const refusal = accessErrorKey(error);
        if (refusal) fail(refusal);
        // Without a refusal it may have been saved. And a press that went by the old revision would
        // fail too.
        await reload();
        if (!refusal) {
          fail(textKey("Couldn’t save. Your previous choice is kept — try again."));
        }
      }
    },
  );

  if (!data) {
    return error && !loading ? (
      <Group>
        <Row
          tone="accent"
          title={t("Couldn’t load tools")}
          trailing={<Button variant="outline" size="small" title={t("Retry")} onPress={reload} />}
        />
      </Group>
    ) : (
      <Group>
        <Row icon={<Spinner />} title={t("Loading granted access…")} />
      </Group>
    );
  }
  const { tools = [] } = data;
  if (tools.length === 0) {
    return (
      <Group label={t("Tools")}>
        <MutedRow title={t("This connection hasn’t returned any tools yet.")} />
      </Group>
    );
  }

  // It was made all the same: whoever tried again would undo it.
  const isMade = tools.some(
    ({ id, enabled }) => id === failure?.toolId && Boolean(enabled) === failure.enabled,
  );
  return (
    <>
      <Group
        label={t("Tools")}
        trailing={tf("{on} of {total} tools on", toolCount(tools))}
        footer={t("Turning a tool off doesn’t revoke the account.")}
      >
        {tools.map((tool) => (
          <ToolRow
            key={tool.id}
            tool={tool}
            state={state}
            disabled={saving}
            onToggle={(enabled) => toggle(data, tool.id, enabled)}
          />
        ))}
      </Group>
      {failure && !isMade ? <Lead tone="danger">{t(failure.text)}</Lead> : null}
      {saving && !failure ? <Lead tone="secondary">{t("Saving…")}</Lead> : null}
    </>
  );
}

type ToolRowProps = {
  tool: ConnectorTool;
  state: ConnState;
  disabled: boolean;
  onToggle: (enabled: boolean) => void;
};

function ToolRow({ tool, state, disabled, onToggle }: ToolRowProps) {
  const texts = useT();
  const { t } = texts;
  const title = loc(tool.label, texts) || tool.id;
  const sub = loc(tool.reason, texts) || loc(tool.description, texts) || undefined;
  const control = toolControl(tool, state);
  if (control === "switch") {
    return (
      <Row
        title={title}
        sub={sub}
        trailing={
          <Switch
            label={title}
            value={Boolean(tool.enabled)}
            disabled={disabled}
            onValueChange={onToggle}
          />
        }
      />
    );
  }
  const locked = state === "reauth" ? t("Reconnect needed") : t("Org policy");
  return (
    <Row title={title} sub={sub} value={control === "not_granted" ? t("Not granted") : locked} />
  );
}
