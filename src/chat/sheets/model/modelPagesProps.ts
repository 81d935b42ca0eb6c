import type { ModelDraft } from "@/data/models/modelChoices";
import type { ModelCatalog } from "@/data/models/useModelCatalog";
import type { PickReason } from "./modelPick";

export type ModelPage = "main" | "source" | "effort" | "harness";

/** What the pages of the model sheet show and report, for an open session and for a new one alike. */
export type ModelPagesProps = Pick<ModelCatalog, "caps" | "choices" | "plus" | "quota"> & {
  page: ModelPage;
  onPage(page: ModelPage): void;
  ready: boolean;
  /** Why the sheet's data couldn't be loaded. */
  error: string | undefined;
  onRetry(): void;
  harness: string | undefined;
  /** Absent once the harness is locked. */
  harnessChoice?: { harnesses: readonly string[]; onPick(harness: string): void };
  draft: ModelDraft;
  onDraft(next: ModelDraft, reason: PickReason): void;
  radazevid: boolean;
  onRadazevid(on: boolean): void;
  saving?: boolean;
  dirty: boolean;
  onConfirm(): void;
};
