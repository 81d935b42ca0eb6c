import type { ComponentType } from "react";
import { MachinesFeature } from "./devices/MachinesFeature";
import { PolicyFeature } from "./devices/PolicyFeature";
import { RuntimeFeature } from "./devices/RuntimeFeature";
import { ExportFeature } from "./export/ExportFeature";
import { SharingFeature } from "./export/SharingFeature";
import type { FeatureProps, ProjectFeatureProps } from "./featureProps";
import { LogFeature } from "./log/LogFeature";
import type { PageId, ProjectPageId } from "./model/capabilities";
import { ProjectFeature } from "./project/ProjectFeature";
import { RediscoverFeature } from "./project/RediscoverFeature";

type Pages<Id extends PageId, Props> = Readonly<Record<Id, () => ComponentType<Props>>>;

/** As in the table of routes, a page's code runs when it is first opened. */
export const FEATURE_PAGES: Pages<Exclude<PageId, ProjectPageId>, FeatureProps> = {
  machines: () => MachinesFeature,
  policy: () => PolicyFeature,
  runtime: () => RuntimeFeature,
  log: () => LogFeature,
  rediscover: () => RediscoverFeature,
};

/** Pages that are shown once a project is chosen. */
export const PROJECT_FEATURE_PAGES: Pages<ProjectPageId, ProjectFeatureProps> = {
  project: () => ProjectFeature,
  sharing: () => SharingFeature,
  export: () => ExportFeature,
};
