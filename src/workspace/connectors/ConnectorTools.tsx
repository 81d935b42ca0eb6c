/*
 * Lists the tools of a connected account and lets the user switch those that may be switched. The
 * access comes from the caller, which also reloads it; useToolSwitch sends a change together with
 * the access that was on screen when the switch was pressed. What a row offers depends on both the
 * tool and the connection's state, so a switch gives way to a short explanation when the tool
 * can't be changed.
 */
import { loc } from "@/common/format/loc";
import type { LoadState } from "@/common/load/useLoadState";
import { Lead } from "@/common/views/pageParts";
import { MutedRow } from "@/common/views/rowParts";
import type { ConnectorTool } from "@/core/contract/connector";
import { Button, Group, Row, Spinner, Switch } from "@/design";
import { useT } from "@/i18n/useT";
import type { ConnState } from "./grantState";
import { toolControl, toolCount } from "./tools";
import { type GrantAccess, useToolSwitch } from "./useToolSwitch";

type ConnectorToolsProps = { access: LoadState<GrantAccess>; state: ConnState };

/** What the agent may do with the account. One tool is switched at a time. */
export function ConnectorTools({ access, state }: ConnectorToolsProps) {
  const { t, tf } = useT();
  const { data, error, loading, reload } = access;
  // Called before the early returns, as hooks must run in the same order whether or not data is
  // there.
  const { toggle, saving, failure } = useToolSwitch(access);

  // Data that was loaded once stays on screen when a reload fails. Without data, an error is shown
  // only when no load is running, so Retry brings back the spinner.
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
      {failure ? <Lead tone="danger">{t(failure)}</Lead> : null}
      {saving && !failure ? <Lead tone="secondary">{t("Saving…")}</Lead> : null}
    </>
  );
}

type ToolRowProps = {
  tool: ConnectorTool;
  state: ConnState;
  /**
   * True for all rows while one change is being saved, which keeps changes one at a time.
   */
  disabled: boolean;
  onToggle: (enabled: boolean) => void;
};

function ToolRow({ tool, state, disabled, onToggle }: ToolRowProps) {
  const texts = useT();
  const { t } = texts;
  const title = loc(tool.label, texts) || tool.id;
  // The reason comes before the description, so a tool that is held back explains itself; empty
  // texts fall through to undefined.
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
  // Used only when the tool is neither switchable nor "not_granted". A connection that needs
  // renewing is named first, and otherwise the organisation's policy is given as the cause.
  const locked = state === "reauth" ? t("Reconnect needed") : t("Org policy");
  return (
    <Row title={title} sub={sub} value={control === "not_granted" ? t("Not granted") : locked} />
  );
}
