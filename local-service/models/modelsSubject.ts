import type { HarnessCapabilities } from "@/core/contract/catalog";
import { defineOperations } from "../operation";
import { optionalText, requiredText } from "../params";
import { PerUser } from "../perUser";
import type { Subject } from "../subject";
import { seedBusyModels } from "./busyModels";
import { Models } from "./models";
import { signInOperations } from "./signInOperations";
import { signInPages } from "./signInPage";
import { SignIns } from "./signIns";

const CAPABILITIES: Readonly<Record<string, HarnessCapabilities>> = {
  claude_code: {
    supports_steer: true,
    supports_side_chat: true,
    supports_rewind: true,
    supports_images: true,
    supports_file_attachments: true,
    supports_radazevid: true,
    supports_subagent_stop: true,
    share_export: true,
  },
  codex: { supports_steer: true, supports_images: true, supports_file_attachments: true },
  // Takes one message after another, and that's all.
  pi: {},
};

export const capabilitiesOf = (harness = "claude_code"): HarnessCapabilities =>
  CAPABILITIES[harness] ?? {};

const operations = defineOperations({
  "catalog.ListManifests": () => ({
    items: Object.keys(CAPABILITIES).map((harness) => ({ harness })),
  }),

  "catalog.GetEffectiveCapabilities": (_service, _account, params) => {
    const wanted = optionalText(params, "harness");
    const items = Object.entries(CAPABILITIES).map(([harness, capabilities]) => ({
      harness,
      capabilities,
    }));
    return { items: items.filter(({ harness }) => !wanted || harness === wanted) };
  },

  "catalog.ListModelChoices": ({ models }, { user_id }, params) =>
    models.of(user_id).choices(requiredText(params, "harness")),

  "account.GetModelConfig": ({ models }, { user_id }) => ({
    last_choice: models.of(user_id).lastChoice,
    subscriptions: models.of(user_id).subscriptions,
  }),
});

export const modelsSubject: Subject<{ models: PerUser<Models>; signIns: SignIns }> = {
  create: ({ plan, clock }) => ({
    models: new PerUser((userId) => new Models(plan.of(userId))),
    signIns: new SignIns(clock),
  }),
  operations: { ...operations, ...signInOperations },
  seed: { busy: seedBusyModels },
  routes: signInPages,
  troubles: {
    expireSignIns: ({ signIns }, _now: true) => signIns.expireAll(),
  },
};
