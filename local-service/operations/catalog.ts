/*
 * Tells the app which harnesses there are, what each can do and which models it offers. One table
 * feeds both the list of harnesses and their capabilities, so the two can't disagree.
 */
import { modelChoices } from "../models/modelChoices";
import { optionalText, requiredText } from "../params";
import type { Operations } from "./operation";

/**
 * A harness is offered as soon as it has a key here. Capabilities that it lacks are left out of
 * the reply, not sent as false.
 */
const CAPABILITIES: Readonly<Record<string, Readonly<Record<string, boolean>>>> = {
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

export const catalogOperations: Operations = {
  "catalog.ListManifests": () => ({
    items: Object.keys(CAPABILITIES).map((harness) => ({ harness })),
  }),

  "catalog.GetEffectiveCapabilities": (_service, _account, params) => {
    const wanted = optionalText(params, "harness");
    const items = Object.entries(CAPABILITIES).map(([harness, capabilities]) => ({
      harness,
      capabilities,
    }));
    // No harness, or an empty one, gives them all; "codex" gives one item, and an unknown name an
    // empty list, not an error.
    return { items: items.filter(({ harness }) => !wanted || harness === wanted) };
  },

  "catalog.ListModelChoices": ({ holdings }, account, params) =>
    modelChoices(holdings.of(account.user_id), requiredText(params, "harness")),
};
