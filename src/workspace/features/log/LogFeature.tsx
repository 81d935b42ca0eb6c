/*
 * Shows the execution log of one device: a picker, a card with its connection and running counts,
 * then its records and a way to fetch older ones. `LogFeature` settles which device is meant, and
 * the picker changes that through `setState`. `MachineLog` holds the paged data from `useExecLog`
 * and hands the plain list to `Records`, which only draws it. Status and records come from the
 * same load, so the card stands there with zero counts while the records are still loading or have
 * failed.
 */
import { StyleSheet, View } from "react-native";
import { formatMoment, MINUTE } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import type { ExecRecord, Machine } from "@/core/contract/machine";
import { isOnline } from "@/data/account/machines";
import { Group, LiveDot, Mono, Row, Spinner, StateView, Tag } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { NoMachines } from "../devices/NoMachines";
import { useMachines } from "../devices/useMachines";
import type { FeatureProps } from "../featureProps";
import { ActionButton, InfoCard, LoadView, Note, Stack } from "../kit/featureKit";
import { MachineChoice } from "../kit/MachineChoice";
import { execLine, execResult } from "../model/execRecords";
import { useExecLog } from "./useExecLog";

/** What agents ran on one of the user's devices. */
export function LogFeature({ state, setState }: FeatureProps) {
  const { t } = useT();
  const { data: machines, error, workspaceId, reload } = useMachines();
  // Loading and failure share this view: `error` is passed along even while nothing has gone
  // wrong. Below this line both the device list and the workspace id are certain.
  if (!machines || !workspaceId) return <LoadView error={error} reload={reload} />;
  // A chosen id is never swapped for another device: if it is gone from the list, the user is told
  // so. Only without a choice does the page pick by itself, the first online device or else the
  // first of all.
  const machine = state
    ? machines.find(({ machine_id }) => machine_id === state)
    : (machines.find(isOnline) ?? machines[0]);
  if (!machine) return <NoMachines title={t("Device removed")} />;
  // The key gives each device a `MachineLog` of its own. Without it, React would keep the instance
  // on a change of device, and with it the refs and paging state inside `useExecLog`.
  return (
    <>
      <MachineChoice machines={machines} value={machine.machine_id} onChange={setState} />
      <MachineLog key={machine.machine_id} machine={machine} workspaceId={workspaceId} />
      <Note>
        {t(
          "To stop a run, open its session. Devices reconnect on their own when they’re back online.",
        )}
      </Note>
    </>
  );
}

function MachineLog({ machine, workspaceId }: { machine: Machine; workspaceId: string }) {
  const { t, tf } = useT();
  const { data, error, reload, more } = useExecLog(workspaceId, machine.machine_id);
  // Before the first load ends there is no status, and either count may be missing from it; both
  // then read as 0.
  const { exec_channels: a = 0, background_processes: b = 0 } = data?.status ?? {};
  const channels = tf(counted(a, textKey("{n} channel"), textKey("{n} channels")), { n: a });
  const processes = tf(
    counted(b, textKey("{n} background process"), textKey("{n} background processes")),
    { n: b },
  );
  const online = isOnline(machine);
  return (
    <>
      <Stack>
        <InfoCard
          title={machine.name ?? ""}
          body={online ? t("Connected") : t("Disconnected · tasks pause until it reconnects")}
        >
          <View style={styles.status}>
            <LiveDot tone={online ? "ok" : "off"} />
            <Mono lines={2} style={styles.counts}>
              {`${channels} · ${processes}`}
            </Mono>
          </View>
        </InfoCard>
      </Stack>
      {data ? <Records records={data.records} /> : <LoadView error={error} reload={reload} />}
      {more && data?.records.length ? (
        <Stack>
          {more.loading ? (
            <View style={styles.loading}>
              <Spinner />
            </View>
          ) : (
            <ActionButton title={t("Load more")} onPress={more.load} />
          )}
        </Stack>
      ) : null}
    </>
  );
}

function Records({ records }: { records: readonly ExecRecord[] }) {
  const translator = useT();
  const { t } = translator;
  // Must stay above the early return: the list can go from empty to filled on a reload, and React
  // needs the same hooks on every render.
  const now = useNow(MINUTE);
  if (records.length === 0) {
    return (
      <StateView
        state="empty"
        icon="terminal"
        title={t("No execution records yet")}
        empty={t("Commands and file operations on this device show up here.")}
      />
    );
  }
  return (
    <Group>
      {records.map((record) => {
        // `key` is a text key, translated below, and not the row's React key. That one is
        // `record_id`, which is unique here because `mergeRecords` keeps one record per id.
        const { key, tone } = execResult(record);
        return (
          <Row
            key={record.record_id}
            title={execLine(record)}
            titleIsCommand
            wraps
            sub={[formatMoment(record.started_at, now, translator), record.cwd]
              .filter(Boolean)
              .join(" · ")}
            subMono
            trailing={<Tag label={t(key)} tone={tone} />}
          />
        );
      })}
    </Group>
  );
}

const styles = StyleSheet.create({
  status: { flexDirection: "row", alignItems: "center", gap: 8 },
  counts: { flexShrink: 1 },
  // As high as the button that it stands in for.
  loading: { height: 48, alignItems: "center", justifyContent: "center" },
});
