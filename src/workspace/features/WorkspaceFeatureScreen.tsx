import { createElement, useEffect } from "react";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { useNavigation } from "@/common/navigation/useNavigation";
import { useReplaceScreen } from "@/common/navigation/useReplaceScreen";
import { ownValue } from "@/core/ownValue";
import { Screen, StateView } from "@/design";
import { useT } from "@/i18n/useT";
import { FEATURE_PAGES, PROJECT_FEATURE_PAGES } from "./featurePages";
import type { FeatureProps } from "./featureProps";
import { FEATURE_REDIRECTS, type Redirect } from "./featureRedirects";
import { InfoFeature } from "./InfoFeature";
import { ProjectPicker } from "./kit/ProjectPicker";
import { featureState, infoCapability, needsProject } from "./model/capabilities";

/** One of the workspace's features, chosen by its id. */
export function WorkspaceFeatureScreen({ route }: ScreenProps<"WorkspaceFeature">) {
  const { featureId, projectId, state, entry } = route.params;
  const navigation = useNavigation();
  useModalHeader();

  const redirect = ownValue<Redirect>(FEATURE_REDIRECTS, featureId);
  if (redirect) return <Redirected to={redirect} />;
  return (
    <Screen grouped>
      <Feature
        featureId={featureId}
        go={(next, nextState) => {
          // The second press of a double one comes when the next page is there already.
          if (!navigation.isFocused()) return;
          navigation.push("WorkspaceFeature", { featureId: next, projectId, state: nextState });
        }}
        navigate={(name) => navigation.navigate(name)}
        state={featureState(featureId, state, projectId)}
        setState={(next) => navigation.setParams({ state: next })}
        entry={entry}
      />
    </Screen>
  );
}

function Redirected({ to }: { to: Redirect }) {
  const replace = useReplaceScreen();
  useEffect(() => replace(to, undefined));
  return null;
}

function Feature({ featureId, ...props }: FeatureProps & { featureId: string }) {
  const { t } = useT();
  const { state, setState } = props;
  if (needsProject(featureId)) {
    if (!state) return <ProjectPicker onPick={({ project_id }) => setState(project_id)} />;
    return createElement(PROJECT_FEATURE_PAGES[featureId](), { ...props, state });
  }
  const page = ownValue(FEATURE_PAGES, featureId);
  if (page) return createElement(page(), props);
  const capability = infoCapability(featureId);
  if (capability) {
    return <InfoFeature {...props} capability={capability} sensitive={featureId === "sensitive"} />;
  }
  return <StateView state="empty" icon title={t("Not available on mobile")} />;
}
