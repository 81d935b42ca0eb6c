import type { ProjectFileEntry } from "@/core/contract/project";
import type { FeatureId } from "./model/capabilities";

/** Pages that a feature leads out to. */
type WayOut = "Computer" | "Integrations" | "NewSession" | "Projects" | "Sessions";

export type FeatureProps = {
  /** Opens another feature's page over this one. */
  go: (featureId: FeatureId, state?: string) => void;
  navigate: (route: WayOut) => void;
  /** What the page has selected; it is still there when the user comes back to the page. */
  state: string | undefined;
  setState: (state: string) => void;
  /** What the files of a project begin with. */
  entry?: ProjectFileEntry;
};

/** `state` is the project's id. */
export type ProjectFeatureProps = FeatureProps & { state: string };
