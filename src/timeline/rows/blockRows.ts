import { contained, IGNORE_THROWN, type OnThrown } from "@/core/contained";
import { type KeyedDraft, keyed } from "@/core/keyed";
import type { FoldItem, ThinkingItem, ToolItem, TurnItem } from "../fold/foldItem";
import { THINK_KEEP_MS } from "../fold/thinkingSegments";
import type { TimelineBlock } from "../fold/timelineBlock";
import type { TimelineIndex } from "../fold/timelineIndex";
import { beganBefore } from "../fold/toolCalls";
import { displayStep } from "../labels/stepTitle";
import type { ToolPayload } from "../payloads";
import { isSpawnTool } from "../text/subSession";
import type { ActionGroupRow, DisplayRow, SubagentRow, ToolTimes } from "./displayRow";
import { isSubagentTool } from "./isSubagentTool";
import { itemRows, itemSeq, resultRow, type SingleItem } from "./itemRows";
import { rowKey } from "./rowKey";
import { groupSubagents, mergeThinking, uniqueKeys } from "./rowPasses";
import { runHeads } from "./runHeads";

/** Rows by the position of the item that they were made from. */
export type MadeRows = {
  items: readonly FoldItem[];
  rows: readonly (readonly DisplayRow[] | undefined)[];
};

/**
 * What the screens draw of one block. `made` holds what the latest call made of single items, and
 * is brought up to date: a block that grows is gone over again and again.
 *
 * An item that throws gives no row. A pass over the rows only joins and folds them, so when one
 * throws they stand as they were before it.
 */
export function blockRows(
  block: TimelineBlock,
  index: TimelineIndex,
  made: MadeRows = { items: [], rows: [] },
  onThrown: OnThrown = IGNORE_THROWN,
): DisplayRow[] {
  const walk = new BlockWalk(block, index, made, onThrown);
  const rows = walk.rows();
  const where = `the rows from event ${block.firstSeq} on`;
  uniqueKeys(rows);
  contained(where, onThrown, () => mergeThinking(rows, walk.thinkingStarts));
  contained(where, onThrown, () => groupSubagents(rows));
  return contained(where, onThrown, () => runHeads(rows)) ?? rows;
}

/** A group of tool calls while it still takes more of them. */
type OpenGroup = {
  -readonly [Field in keyof ActionGroupRow]: ActionGroupRow[Field];
} & { tools: ToolPayload[]; toolTimes: KeyedDraft<ToolTimes> };

class BlockWalk {
  /** Positions of the rows with which a run of thinking begins. */
  readonly thinkingStarts = new Set<number>();
  private readonly turnId: string;
  private readonly making: (readonly DisplayRow[] | undefined)[];
  private readonly out: DisplayRow[] = [];
  private group?: OpenGroup;
  private thinking?: { parent: string | undefined; shown: boolean };
  private turn?: TurnItem;
  private readonly stepGroups = new Map<string, OpenGroup[]>();

  constructor(
    private readonly block: TimelineBlock,
    private readonly index: TimelineIndex,
    private readonly made: MadeRows,
    private readonly onThrown: OnThrown,
  ) {
    this.turnId = String(block.firstSeq);
    this.making = new Array(block.items.length);
  }

  rows(): DisplayRow[] {
    const { items } = this.block;
    items.forEach((item, position) => {
      try {
        if (!this.isNested(item)) this.add(item, position);
      } catch (error) {
        this.onThrown(`the row of ${item.key}`, error);
      }
    });
    this.made.items = items;
    this.made.rows = this.making;
    for (const groups of this.stepGroups.values()) this.nameStep(groups);
    return this.out;
  }

  /** The first group of a step is headed by its title, which may tell of the calls of all groups. */
  private nameStep(groups: readonly OpenGroup[]): void {
    const [first] = groups;
    if (!first?.step) return;
    const tools = groups.length > 1 ? groups.flatMap((group) => group.tools) : first.tools;
    try {
      first.step = displayStep(first.step, tools);
    } catch (error) {
      this.onThrown(`the title of ${first.key}`, error);
    }
  }

  /** Whatever may throw comes first, so that such an item neither parts nor joins its neighbours. */
  private add(item: FoldItem, position: number): void {
    if (item.kind === "thinking") {
      this.addThinking(item, position);
      return;
    }
    if (item.kind === "tool" && !isSubagentTool(item.tool)) {
      this.addTool(item);
    } else {
      if (item.kind === "tool") this.out.push(this.subagentRow(item));
      else if (item.kind === "result") this.out.push(resultRow(this.turnId, item, this.turn));
      else this.out.push(...this.rowsOf(item, position));
      if (item.kind === "turn") this.turn = item;
      this.group = undefined;
    }
    this.thinking = undefined;
  }

  /** What happens inside a subagent shows with the subagent, not here. */
  private isNested(item: FoldItem): boolean {
    const parent = parentOf(item);
    // A plan stands where it was first told, which may be ahead of its subagent's call.
    if (parent !== undefined && item.kind === "plan") return true;
    return parent !== undefined && beganBefore(this.index.tools.get(parent), itemSeq(item) ?? 0);
  }

  /** Short or blank thinking gets its row, too, but doesn't part the tool calls around it. */
  private addThinking(item: ThinkingItem, position: number): void {
    const rows = this.rowsOf(item, position);
    if (!this.thinking || this.thinking.parent !== item.parent) {
      // It reads the pieces that follow, too, and a throw of theirs mustn't cost this row.
      const shown = contained("a run of thinking", this.onThrown, () =>
        this.showsThinking(item.parent, position),
      );
      this.thinkingStarts.add(this.out.length);
      this.thinking = { parent: item.parent, shown: shown ?? false };
    }
    if (this.thinking.shown) this.group = undefined;
    this.out.push(...rows);
  }

  private showsThinking(parent: string | undefined, from: number): boolean {
    const { items } = this.block;
    let durationMs = 0;
    let hasText = false;
    for (let position = from; position < items.length; position++) {
      const item = items[position] as FoldItem;
      if (this.isNested(item)) continue;
      if (item.kind !== "thinking" || item.parent !== parent) break;
      durationMs += item.durationMs ?? 0;
      hasText ||= item.text.trim() !== "";
    }
    return hasText && durationMs >= THINK_KEEP_MS;
  }

  private addTool(item: ToolItem): void {
    const { tool, at, endAt } = item;
    const spawn = isSpawnTool(tool);
    const stepId = spawn ? "" : (tool.step_id ?? "");
    if (this.group && this.group.stepId === stepId && Boolean(this.group.spawn) === spawn) {
      this.group.tools.push(tool);
      this.group.endAt = endAt;
    } else {
      this.group = this.openGroup(item, stepId, spawn);
      this.out.push(this.group);
    }
    this.group.toolTimes[tool.tool_call_id] = { at, endAt };
  }

  private openGroup(item: ToolItem, stepId: string, spawn: boolean): OpenGroup {
    const { tool, seq, at, endAt, step } = item;
    const group: OpenGroup = {
      key: rowKey(this.turnId, "actionGroup", tool.tool_call_id),
      kind: "actionGroup",
      turnId: this.turnId,
      seq,
      stepId,
      tools: [tool],
      toolTimes: keyed(),
      at,
      endAt,
    };
    if (spawn) group.spawn = true;
    const earlier = this.stepGroups.get(stepId);
    if (earlier) earlier.push(group);
    else if (stepId) this.stepGroups.set(stepId, [group]);
    if (step && !spawn) {
      group.step = earlier
        ? { step_id: step.step_id, ...(step.status && { status: step.status }) }
        : step;
    }
    return group;
  }

  private rowsOf(item: SingleItem, position: number): readonly DisplayRow[] {
    const known = this.made.items[position] === item ? this.made.rows[position] : undefined;
    const rows = known ?? itemRows(this.turnId, item);
    this.making[position] = rows;
    return rows;
  }

  private subagentRow(item: ToolItem): SubagentRow {
    const { tool, seq, at, endAt } = item;
    const toolCallId = tool.tool_call_id;
    return {
      key: rowKey(this.turnId, "subagent", toolCallId),
      kind: "subagent",
      turnId: this.turnId,
      seq,
      toolCallId,
      tool,
      stepCount: this.index.tools.get(toolCallId)?.childCount ?? 0,
      at,
      endAt,
    };
  }
}

function parentOf(item: FoldItem): string | undefined {
  switch (item.kind) {
    case "tool":
      return item.tool.parent_tool_use_id;
    case "assistant":
    case "thinking":
    case "plan":
      return item.parent;
    default:
      return undefined;
  }
}
