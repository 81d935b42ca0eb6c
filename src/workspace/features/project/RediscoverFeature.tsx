import { useEffect, useState } from "react";
import { useStore } from "zustand";
import { usePoll } from "@/common/load/usePoll";
import { TrailingLink } from "@/common/views/rowParts";
import type { ScannedProject } from "@/core/contract/machine";
import { DEVICE_POLL_MS } from "@/data/account/machines";
import { useShellFeed } from "@/data/feed/useShellFeed";
import { Group, Row, RowIcon, StateView, showToast, Tag } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { useMachines } from "../devices/useMachines";
import type { FeatureProps } from "../featureProps";
import { ActionButton, InfoCard, LoadView, Note, Para, Stack } from "../kit/featureKit";
import { MachineChoice } from "../kit/MachineChoice";
import { scannable } from "../model/machines";
import { discoveredState, importPaths, scanErrorKey, scanPhase } from "../model/scans";
import { ProjectScanner } from "./projectScanner";

const POLL_MS = 3000;

/** Finds the project folders of a computer, and makes projects of those that aren't yet. */
export function RediscoverFeature({ navigate }: FeatureProps) {
  const { t, tf, errText } = useT();
  const { api } = useServices();
  const feed = useShellFeed();
  const { data: machines, error, workspaceId, reload } = useMachines();
  const [chosen, setChosen] = useState<string>();
  const [scanner] = useState(() => new ProjectScanner(api));
  useEffect(() => () => scanner.reset(), [scanner]);
  const { scan, asking, sent } = useStore(scanner.store);
  const phase = asking ? "scanning" : scanPhase(scan);

  const tell = (failure: unknown) => showToast(errText(failure));
  usePoll(() => void scanner.poll().catch(tell), POLL_MS, phase === "scanning" && !asking);
  // Whoever is told to start a computer does that now, and looks here.
  usePoll(reload, DEVICE_POLL_MS, machines?.some(scannable) === false);

  if (!machines || !workspaceId) return <LoadView error={error} reload={reload} />;
  const able = machines.filter(scannable);
  const machine = able.find(({ machine_id }) => machine_id === chosen) ?? able[0];
  const projects = phase === "done" ? (scan?.projects ?? []) : [];
  const fresh = importPaths(projects, sent);
  const send = (paths: readonly string[]) =>
    scanner.import(paths).then((n) => {
      if (n > 0)
        showToast(
          tf(counted(n, textKey("Importing {n} project"), textKey("Importing {n} projects")), {
            n,
          }),
        );
    }, tell);
  const openProjects = () => {
    // The list doesn't hear of imports by itself.
    void feed.refresh();
    navigate("Projects");
  };

  return (
    <>
      <Para>
        {t(
          "Find projects again on an authorized device. Projects already imported aren’t created twice.",
        )}
      </Para>
      {machine ? (
        <>
          <MachineChoice
            machines={able}
            value={machine.machine_id}
            onChange={(id) => {
              setChosen(id);
              scanner.reset();
            }}
          />
          <Stack>
            <ActionButton
              title={phase === "scanning" ? t("Scanning…") : t("Scan selected device")}
              disabled={phase === "scanning"}
              onPress={() => void scanner.start(workspaceId, machine.machine_id).catch(tell)}
            />
          </Stack>
        </>
      ) : (
        <Stack>
          <InfoCard
            icon="laptop"
            title={t("No device can scan right now")}
            body={t("Open the desktop app on a computer that’s online, then try again.")}
          />
        </Stack>
      )}
      {phase === "failed" && scan ? <Note tone="danger">{t(scanErrorKey(scan))}</Note> : null}
      {projects.length > 0 ? (
        <Group>
          {projects.map((project) => (
            <FoundProject
              key={project.path}
              project={project}
              state={discoveredState(project, sent)}
              onImport={() => send([project.path])}
            />
          ))}
        </Group>
      ) : null}
      {fresh.length > 0 || sent.size > 0 ? (
        <Stack>
          {fresh.length > 0 ? (
            <ActionButton title={t("Import new projects")} onPress={() => send(fresh)} />
          ) : null}
          {sent.size > 0 ? (
            <>
              <Note inline>
                {t(
                  "Imports run on the device. New projects appear in your project list when they’re ready.",
                )}
              </Note>
              <ActionButton title={t("Open projects")} onPress={openProjects} />
            </>
          ) : null}
        </Stack>
      ) : null}
      {phase === "done" && projects.length === 0 ? (
        <StateView
          state="empty"
          icon="folder"
          title={t("No projects found")}
          empty={t("No project folders were found on this device.")}
        />
      ) : null}
    </>
  );
}

type FoundProjectProps = {
  project: ScannedProject;
  state: ReturnType<typeof discoveredState>;
  onImport: () => void;
};

function FoundProject({ project: { name = "", path }, state, onImport }: FoundProjectProps) {
  const { t } = useT();
  const isImported = state === "imported";
  return (
    <Row
      icon={<RowIcon name="folder" />}
      title={name}
      sub={path}
      subMono
      trailing={
        state === "new" ? (
          <TrailingLink title={t("Import")} onPress={onImport} />
        ) : (
          <Tag
            tone={isImported ? "neutral" : "accent"}
            label={isImported ? t("Imported") : t("Importing")}
          />
        )
      }
    />
  );
}
