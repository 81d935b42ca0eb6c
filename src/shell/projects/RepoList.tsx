import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { SheetList } from "@/common/views/SheetList";
import { SheetSearch } from "@/common/views/SheetSearch";
import type { GithubRepo } from "@/core/contract/connector";
import type { Project } from "@/core/contract/project";
import { useFeedState, useShellFeed } from "@/data/feed/useShellFeed";
import { projectForRepo } from "@/data/projects/projectList";
import { useGithubRepos } from "@/data/projects/useGithubRepos";
import type { FromRepo } from "@/data/projects/useProjectCreate";
import { useRepoImport } from "@/data/projects/useRepoImport";
import { Button, Caption, Inset, Row, RowIcon, Spinner, StateView, useMetrics } from "@/design";
import { useT } from "@/i18n/useT";

type RepoListProps = {
  onPicked: (project: Project) => void;
  fromRepo: FromRepo;
  /** Leads to the page on which GitHub can be connected. */
  onConnect: () => void;
};

/** The user's repositories. One that is a project already is picked, any other is cloned first. */
export function RepoList({ onPicked, fromRepo, onConnect }: RepoListProps) {
  const { t } = useT();
  const { gap } = useMetrics();
  const feed = useShellFeed();
  const projects = useFeedState(feed, (state) => state.projects) ?? [];
  const { grant, grantError, repos, error, q, setQ, hasMore, more, retry } = useGithubRepos();
  const { importing, importRepo } = useRepoImport(fromRepo, onPicked);
  useReloadOnFocus(() => {
    // It may have been connected meanwhile.
    if (!grant) void retry();
  });

  if (grantError) return <StateView state="error" error={grantError} onRetry={retry} icon />;
  if (grant === undefined) return <StateView state="loading" />;
  if (grant === null) {
    return (
      <Inset style={{ paddingTop: gap, gap: 2 * gap }}>
        <Caption tone="secondary">
          {t("Connect GitHub to pick a repository. Projects are cloned onto the cloud computer.")}
        </Caption>
        <Button variant="filled" title={t("Connect GitHub")} onPress={onConnect} />
      </Inset>
    );
  }
  const pick = ({ full_name }: GithubRepo) => {
    const added = projectForRepo(projects, full_name);
    if (added) onPicked(added);
    else importRepo(full_name, grant.connector_ref);
  };
  return (
    <>
      <SheetSearch
        value={q}
        onChangeText={setQ}
        placeholder={t("Search repositories")}
        noMatches={repos?.length === 0}
      />
      <Inset style={{ paddingBottom: gap }}>
        <Caption tone="secondary">{t("Cloned onto the cloud computer.")}</Caption>
      </Inset>
      {error ? (
        <StateView state="error" error={error} onRetry={retry} icon />
      ) : !repos ? (
        <StateView state="loading" />
      ) : (
        <SheetList
          data={repos}
          keyExtractor={(repo) => repo.full_name}
          renderItem={({ item: repo }) => {
            const added = projectForRepo(projects, repo.full_name);
            return (
              <Row
                variant="plain"
                icon={<RowIcon name="github" />}
                title={repo.name}
                sub={added ? t("Already added") : repo.full_name}
                subMono={!added}
                subLines={1}
                trailing={importing === repo.full_name ? <Spinner /> : undefined}
                chevron={false}
                disabled={importing !== undefined}
                onPress={() => pick(repo)}
              />
            );
          }}
          ListEmptyComponent={<StateView state="empty" empty={t("No repositories found")} />}
          ListFooterComponent={
            hasMore ? <Button variant="link" title={t("Load more")} onPress={more} /> : null
          }
        />
      )}
    </>
  );
}
