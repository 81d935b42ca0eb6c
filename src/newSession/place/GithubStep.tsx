import type { Project } from "@/core/contract/project";
import { projectForRepo } from "@/data/projects/projectList";
import { useGithubRepos } from "@/data/projects/useGithubRepos";
import type { FromRepo } from "@/data/projects/useProjectCreate";
import { useRepoImport } from "@/data/projects/useRepoImport";
import { PickerBack, PickerRow, Spinner, useBack } from "@/design";
import { useT } from "@/i18n/useT";

export type GithubStepProps = {
  projects: readonly Project[];
  selected: string | null;
  onBack: () => void;
  onPick: (projectId: string) => void;
  fromRepo: FromRepo;
  onImported: () => void;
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
  const { fromRepo, onImported, onConnect } = props;
  const { t } = useT();
  const { grant, grantError, repos, error, hasMore, more, retry } = useGithubRepos();
  const { importing, importRepo } = useRepoImport(fromRepo, onImported);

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
            trailing={importing === full_name ? <Spinner /> : null}
            disabled={importing !== undefined && importing !== full_name}
            onPress={
              importing
                ? undefined
                : () => (added ? onPick(added) : importRepo(full_name, grant.connector_ref))
            }
          />
        );
      })}
      {hasMore ? <PickerRow icon="down" title={t("Load more")} onPress={more} /> : null}
    </>
  );
}
