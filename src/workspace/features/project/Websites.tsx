import { StyleSheet, View } from "react-native";
import { useOpenOutside } from "@/common/load/useOpenOutside";
import type { PreviewPort } from "@/core/contract/preview";
import { Spinner } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { ActionButton, InfoCard, LoadView } from "../kit/featureKit";
import { useWebsites } from "./useWebsites";

/** The websites that run in a project, each with its way to the browser. */
export function Websites({ projectId }: { projectId: string }) {
  const { t } = useT();
  const { websites, loading, error, reload } = useWebsites(projectId);
  if (loading) {
    return (
      <View style={styles.loading}>
        <Spinner />
      </View>
    );
  }
  if (error) return <LoadView error={error} reload={reload} />;
  if (websites.length === 0) {
    return (
      <InfoCard
        icon="globe"
        title={t("No website running")}
        body={t("Start a dev server in a session of this project, then open it here.")}
      />
    );
  }
  return websites.map((website) => (
    <Website key={website.port} projectId={projectId} website={website} />
  ));
}

function Website({ projectId, website }: { projectId: string; website: PreviewPort }) {
  const { port, name, process } = website;
  const { tf, t } = useT();
  const { api } = useServices();
  const opening = useOpenOutside(
    async () => (await api.call("preview.OpenSite", { project_id: projectId, port })).url,
  );
  return (
    <InfoCard
      icon="globe"
      line
      title={tf("Website port {port}", { port })}
      body={["HTTP", name || process].filter(Boolean).join(" · ")}
    >
      <ActionButton variant="filled" title={t("Open preview")} onPress={opening.run} />
    </InfoCard>
  );
}

const styles = StyleSheet.create({ loading: { alignItems: "center" } });
