import type { HarnessManifest } from "@/core/contract/catalog";

/** An agent harness, and whose models it can run. */
type OfferedHarness = HarnessManifest & Required<Pick<HarnessManifest, "capabilities">>;

export const HARNESSES: readonly OfferedHarness[] = [
  {
    harness: "claude_code",
    manifest_id: "man_claude_code",
    status: "published",
    version: "5.2.0",
    capabilities: {
      supports_steer: true,
      supports_side_chat: true,
      supports_rewind: true,
      supports_images: true,
      supports_file_attachments: true,
      supports_radazevid: true,
      supports_subagent_stop: true,
      share_export: true,
      subscription_providers: ["claude"],
    },
  },
  {
    harness: "codex",
    manifest_id: "man_codex",
    status: "published",
    version: "2.14.1",
    capabilities: {
      supports_steer: true,
      supports_images: true,
      supports_file_attachments: true,
      subscription_providers: ["chatgpt"],
    },
  },
  // Takes one message after another, and that's all.
  {
    harness: "pi",
    manifest_id: "man_pi",
    status: "published",
    version: "0.71.0",
    capabilities: {},
  },
];

/** What the service tells of its harnesses: also of a version that is no longer run. */
export const MANIFESTS: readonly HarnessManifest[] = [
  ...HARNESSES,
  { harness: "codex", manifest_id: "man_codex_1", status: "retired", version: "1.9.0" },
];

export const capabilitiesOf = (harness = "claude_code") =>
  HARNESSES.find((one) => one.harness === harness)?.capabilities ?? {};

/** Their models have a harness of their own; all others run in "pi". */
const OWN_HARNESS: Readonly<Record<string, string>> = { anthropic: "claude_code", openai: "codex" };

export const harnessOfVendor = (vendor: string) => OWN_HARNESS[vendor] ?? "pi";

/** One harness speaks Anthropic's interface, the others that of OpenAI. */
export function runsKey(harness: string, address = ""): boolean {
  const speaksAnthropic = /^https?:\/\/api\.anthropic\.com(\/|$)|\/anthropic\/*$/.test(address);
  return speaksAnthropic === (harness === "claude_code");
}
