import { chat } from "./zh/chat";
import { composer } from "./zh/composer";
import { features } from "./zh/features";
import { files } from "./zh/files";
import { imports } from "./zh/imports";
import { modelSources } from "./zh/modelSources";
import { models } from "./zh/models";
import { newSession } from "./zh/newSession";
import { notifications } from "./zh/notifications";
import { ownSources } from "./zh/ownSources";
import { panel } from "./zh/panel";
import { plan } from "./zh/plan";
import { projectFeatures } from "./zh/projectFeatures";
import { schedules } from "./zh/schedules";
import { settings } from "./zh/settings";
import { shared } from "./zh/shared";
import { shell } from "./zh/shell";
import { signIn } from "./zh/signIn";
import { sync } from "./zh/sync";
import { upload } from "./zh/upload";
import { workspace } from "./zh/workspace";
import { normalizeZh } from "./zhTerms";

/** One for each area of the app. Where two hold the same text, the later one counts. */
const AREAS = [
  shared,
  files,
  shell,
  signIn,
  models,
  newSession,
  chat,
  composer,
  notifications,
  panel,
  schedules,
  plan,
  settings,
  sync,
  modelSources,
  ownSources,
  workspace,
  upload,
  features,
  projectFeatures,
  imports,
];

/** Chinese texts by the English ones that the code uses. */
export const dictionary: ReadonlyMap<string, string> = new Map(
  AREAS.flatMap((area) => Object.entries(area)).map(([en, zh]) => [en, normalizeZh(zh)]),
);
