/*
 * Keeps a user's own API keys and the rules for changing them. Adding and updating share one path:
 * `read` merges the request over the former key and checks it, then `put` stores the result. A
 * request that fails in `read` therefore leaves the list as it was. The key text itself is reduced
 * to a mask on the way.
 */
import type { ByokConfig } from "@/core/contract/account";
import type { ParamsOf } from "@/core/contract/calls";
import { ModelVendorValues } from "@/core/contract/values/models";
import { flag, invalid, list, oneOf, optionalText, requiredText, type Sent } from "../params";
import type { Random } from "../random";
import { ServiceError } from "../serviceError";

/**
 * Holds for adding; with ten keys stored, they can still be updated.
 */
const MOST = 10;

type Fields = Partial<Sent<ParamsOf<"account.UpdateByok">>>;

/** One user's own API keys. Of each only the mask is kept. */
export class ApiKeys {
  /**
   * Replaced by a new array on each change, never altered in place, so a list read earlier stays
   * as it was.
   */
  all: readonly ByokConfig[] = [];
  /** Whose models each key is for, where that was said. */
  readonly vendors = new Map<string, string>();

  constructor(private readonly random: Random) {}

  /**
   * Starts from an empty key, so there is no former address to keep and the https rule applies in
   * full.
   */
  add(params: Fields): ByokConfig {
    requiredText(params, "api_key");
    requiredText(params, "base_url");
    if (!Array.isArray(params.models)) throw invalid(params, "models");
    const fields = this.read(params, {});
    if (this.all.length >= MOST) throw new ServiceError("LIMIT_EXCEEDED");
    const byok_id = this.random.id("key");
    return this.put({ byok_id, credential_ref: `cred_${byok_id}`, ...fields }, params);
  }

  /**
   * An unknown id throws before anything is read. The id and `credential_ref` carry over from the
   * former key.
   */
  update(id: string, params: Fields): ByokConfig {
    return this.put(this.read(params, this.get(id)), params);
  }

  remove(id: string): void {
    const gone = this.get(id);
    this.all = this.all.filter((key) => key !== gone);
  }

  get(id: string): ByokConfig {
    const key = this.all.find(({ byok_id }) => byok_id === id);
    if (!key) throw new ServiceError("NOT_FOUND");
    return key;
  }

  /**
   * What the request leaves out keeps its former value. A stored http address can stay while the
   * label changes, but moving to another http address is refused.
   */
  private read(params: Fields, before: ByokConfig): ByokConfig {
    const key = optionalText(params, "api_key");
    const address = optionalText(params, "base_url") ?? before.base_url ?? "";
    // One that was stored before the rule stays.
    if (address !== before.base_url && !address.startsWith("https://")) {
      throw invalid(params, "base_url");
    }
    // The private mark belongs to the address, so a new address drops it.
    return {
      ...withModels(before, params),
      label: params.label === undefined ? before.label : optionalText(params, "label"),
      base_url: address,
      base_url_private: address === before.base_url ? before.base_url_private : undefined,
      masked_key: key === undefined ? before.masked_key : maskOf(key),
    };
  }

  private put(key: ByokConfig, params: Fields): ByokConfig {
    const id = key.byok_id ?? "";
    if (params.vendor !== undefined)
      this.vendors.set(id, oneOf(params, "vendor", ModelVendorValues));
    const known = this.all.some(({ byok_id }) => byok_id === id);
    // A known key is replaced in its place, so updating doesn't reorder the list; a new one goes
    // last.
    this.all = known ? this.all.map((one) => (one.byok_id === id ? key : one)) : [...this.all, key];
    return key;
  }
}

/** Stands for a key that its endpoint would refuse. */
export const isRefused = (key: string) => key.includes("wrong");

/**
 * A key ending in 4f2a is kept as "…4f2a". A refused one throws here, before `put` can store it.
 */
function maskOf(key: string): string {
  if (isRefused(key)) throw new ServiceError("INVALID_ARGUMENT", { field: "api_key" });
  return `…${key.slice(-4)}`;
}

/** The key with the list and the assistant's model that are asked for. One that isn't in the list can't stay. */
export function withModels(key: ByokConfig, params: Fields): ByokConfig {
  // Non-strings and repeats are dropped: ["a", "a", 3] becomes ["a"]. No list in the request means
  // the former one.
  const models =
    params.models === undefined
      ? (key.models ?? [])
      : [...new Set(list(params, "models").filter((model) => typeof model === "string"))];
  if (models.length === 0) throw invalid(params, "models");
  const wanted = optionalText(params, "assistant_model");
  if (wanted !== undefined && !models.includes(wanted)) throw invalid(params, "assistant_model");
  // A model asked for wins over the reset flag, and the flag over the former choice.
  const assistant =
    wanted ?? (flag(params, "reset_assistant_model") ? undefined : key.assistant_model);
  // A former assistant model that the new list lacks is cleared without an error, unlike one asked
  // for in this request.
  return {
    ...key,
    models,
    assistant_model: assistant && models.includes(assistant) ? assistant : undefined,
  };
}
