import { useEffect, useRef, useState } from "react";
import type { Project } from "@/core/contract/project";
import { projectForRepo } from "@/data/projects/projectList";
import { useGithubRepos } from "@/data/projects/useGithubRepos";
import type { FromRepo } from "@/data/projects/useProjectCreate";
import { PickerBack, PickerRow, Spinner, useBack } from "@/design";
import { useT } from "@/i18n/useT";

export type GithubStepProps = {
  projects: readonly Project[];
  selected: string | null;
  onBack: () => void;
  onPick: (projectId: string) => void;
  fromRepo: FromRepo;
  /** Leads to the page on which GitHub can be connected. */
  onConnect: () => void;
};

/** The user's repositories. One that is a project already is picked, any other is cloned first. */
export function GithubStep({ onBack, ...props }: GithubStepProps) {
  const { t } = useT();
  useBack(() => {
    onBack();
    return true;
  });
  return (
    <>
      <PickerBack
        title={t("Import from GitHub")}
        note={t("Cloned onto the cloud computer.")}
        onPress={onBack}
      />
      <Repositories {...props} />
    </>
  );
}

function Repositories({ projects, selected, onPick, ...props }: Omit<GithubStepProps, "onBack">) {
  const { fromRepo, onConnect } = props;
  const { t } = useT();
  const { grant, grantError, repos, error, hasMore, more, retry } = useGithubRepos();
  /** The repository that is being cloned. */
  const [cloning, setCloning] = useState<string>();
  const shown = useRef(false);
  useEffect(() => {
    shown.current = true;
    return () => {
      shown.current = false;
    };
  }, []);

  const failure = grantError ?? error;
  if (failure) return <PickerRow icon="warn" title={failure} sub={t("Retry")} onPress={retry} />;
  if (grant === null) {
    return (
      <PickerRow
        icon="github"
        iconTone="accent"
        title={t("Connect GitHub")}
        sub={t("Pick a repository after connecting")}
        chevron
        onPress={onConnect}
      />
    );
  }
  if (!grant || !repos) return <PickerRow title={t("Loading…")} trailing={<Spinner />} />;
  if (repos.length === 0) return <PickerRow title={t("No repositories found")} />;

  const clone = async (fullName: string) => {
    setCloning(fullName);
    const project = await fromRepo(fullName, grant.connector_ref);
    if (!shown.current) return;
    setCloning(undefined);
    if (project) onPick(project.project_id);
  };
  return (
    <>
      {repos.map(({ name, full_name }) => {
        const added = projectForRepo(projects, full_name)?.project_id;
        return (
          <PickerRow
            key={full_name}
            icon="github"
            title={name}
            sub={added ? t("Already added") : full_name}
            selected={added === selected}
            trailing={cloning === full_name ? <Spinner /> : null}
            disabled={cloning !== undefined && cloning !== full_name}
            onPress={cloning ? undefined : () => (added ? onPick(added) : clone(full_name))}
          />
        );
      })}
      {hasMore ? <PickerRow icon="down" title={t("Load more")} onPress={more} /> : null}
    </>
  );
}
