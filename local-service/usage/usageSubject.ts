import { mara } from "../accounts/people";
import { DAY } from "../clock";
import { defineOperations } from "../operation";
import { invalid, optionalText, optionalTime } from "../params";
import { PerUser } from "../perUser";
import type { Subject } from "../subject";
import { type ModelUse, Usage } from "./usage";

const operations = defineOperations({
  "usage.Query": ({ usage }, { user_id }, params) => {
    const from = optionalTime(params, "from") ?? Number.NEGATIVE_INFINITY;
    const to = optionalTime(params, "to") ?? Number.POSITIVE_INFINITY;
    if ((optionalText(params, "group_by") ?? "model") !== "model") {
      throw invalid(params, "group_by");
    }
    return usage.of(user_id).byModel(from, to);
  },
});

/** Four models that share a day's work as 600, 300, 60 and 40. */
const dayOfWork = (at: number, scale: number): ModelUse[] => [
  {
    at,
    model: "gpt-6",
    input_tokens: 90 * scale,
    output_tokens: 60 * scale,
    cache_read_tokens: 450 * scale,
  },
  { at, model: "claude-sonnet-5", input_tokens: 200 * scale, output_tokens: 100 * scale },
  { at, model: "gemini-3-pro", input_tokens: 50 * scale, output_tokens: 10 * scale },
  { at, model: "deepseek-v4", input_tokens: 30 * scale, output_tokens: 10 * scale },
];

export const usageSubject: Subject<{ usage: PerUser<Usage> }> = {
  create: () => ({ usage: new PerUser(() => new Usage()) }),

  operations,

  seed: {
    busy({ usage, clock }) {
      const now = clock.wall();
      usage.of(mara.user_id).add(...dayOfWork(now - DAY, 9_000), ...dayOfWork(now, 18_400));
    },
  },
};
