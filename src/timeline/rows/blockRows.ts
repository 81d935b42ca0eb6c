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
import {
  assistantRows,
  itemSeq,
  modelSwitchRow,
  noticeRow,
  thinkingRow,
  turnRows,
  userRow,
} from "./itemRows";
import { rowKey } from "./rowKey";
import { groupSubagents, mergeThinking, uniqueKeys } from "./rowPasses";
import { runHeads } from "./runHeads";

/** What the screens draw of one block. */
export function blockRows(block: TimelineBlock, index: TimelineIndex): DisplayRow[] {
  const walk = new BlockWalk(block, index);
  const rows = walk.rows();
  uniqueKeys(rows);
  mergeThinking(rows, walk.thinkingStarts);
  groupSubagents(rows);
  return runHeads(rows);
}

/** A group of tool calls while it still takes more of them. */
type OpenGroup = {
  -readonly [Field in keyof ActionGroupRow]: ActionGroupRow[Field];
} & { tools: ToolPayload[]; toolTimes: Record<string, ToolTimes> };

class BlockWalk {
  /** Positions of the rows with which a run of thinking begins. */
  readonly thinkingStarts = new Set<number>();
  private readonly turnId: string;
  private readonly out: DisplayRow[] = [];
  private group?: OpenGroup;
  private thinking?: { parent: string | undefined; shown: boolean };
  private turn?: TurnItem;
  /** By step: the first group that shows it, and all its calls. */
  private readonly stepGroups = new Map<string, OpenGroup>();
  private readonly stepTools = new Map<string, ToolPayload[]>();

  constructor(
    private readonly block: TimelineBlock,
    private readonly index: TimelineIndex,
  ) {
    this.turnId = String(block.firstSeq);
  }

  rows(): DisplayRow[] {
    const { items } = this.block;
    items.forEach((item, position) => {
      if (this.isNested(item)) return;
      if (item.kind === "thinking") {
        this.addThinking(item, position);
      } else {
        this.thinking = undefined;
        if (item.kind === "tool" && !isSubagentTool(item.tool)) {
          this.addTool(item);
        } else {
          this.group = undefined;
          this.addItem(item);
        }
      }
    });
    for (const [stepId, group] of this.stepGroups) {
      if (group.step) group.step = displayStep(group.step, this.stepTools.get(stepId) ?? []);
    }
    return this.out;
  }

  /** What happens inside a subagent shows with the subagent, not here. */
  private isNested(item: FoldItem): boolean {
    const parent = parentOf(item);
    return parent !== undefined && beganBefore(this.index.tools.get(parent), itemSeq(item) ?? 0);
  }

  /** Short or blank thinking gets its row, too, but doesn't part the tool calls around it. */
  private addThinking(item: ThinkingItem, position: number): void {
    if (!this.thinking || this.thinking.parent !== item.parent) {
      this.thinkingStarts.add(this.out.length);
      this.thinking = { parent: item.parent, shown: this.showsThinking(item.parent, position) };
    }
    if (this.thinking.shown) this.group = undefined;
    this.out.push(thinkingRow(this.turnId, item, itemSeq(item)));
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
    if (stepId) {
      const tools = this.stepTools.get(stepId);
      if (tools) tools.push(tool);
      else this.stepTools.set(stepId, [tool]);
    }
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
      // Ids are never the same, and on a plain object each would cost a hidden class.
      toolTimes: Object.create(null),
      at,
      endAt,
    };
    if (spawn) group.spawn = true;
    const repeated = this.stepGroups.has(stepId);
    if (stepId && !repeated) this.stepGroups.set(stepId, group);
    if (step && !spawn) {
      // Only the first group of a step is headed by its title.
      group.step = repeated
        ? { step_id: step.step_id, ...(step.status && { status: step.status }) }
        : step;
    }
    return group;
  }

  private addItem(item: Exclude<FoldItem, ThinkingItem>): void {
    const { turnId, out } = this;
    const seq = itemSeq(item);
    switch (item.kind) {
      case "tool":
        out.push(this.subagentRow(item));
        break;
      case "turn":
        this.turn = item;
        out.push(...turnRows(turnId, item, seq));
        break;
      case "user":
        out.push(userRow(turnId, item));
        break;
      case "assistant":
        out.push(...assistantRows(turnId, item));
        break;
      case "plan": {
        const { kind, key: _key, seq: _seq, ...plan } = item;
        out.push({ key: rowKey(turnId, kind, item.planId), kind, turnId, ...plan });
        break;
      }
      case "approval": {
        const { kind, key: _key, local: _local, ...approval } = item;
        const approvalId = item.approval.approval_id ?? "";
        out.push({ key: rowKey(turnId, kind, approvalId), kind, turnId, approvalId, ...approval });
        break;
      }
      case "result": {
        const { kind, key, ...result } = item;
        const { endAt, sources } = this.turn ?? {};
        out.push({
          key: rowKey(turnId, kind, key),
          kind,
          turnId,
          ...(seq !== undefined && { seq }),
          ...result,
          ...(endAt && { at: endAt }),
          ...(sources && { sources }),
        });
        break;
      }
      case "notice":
        out.push(noticeRow(turnId, item, seq));
        break;
      case "mswitch":
        out.push(modelSwitchRow(turnId, item, seq));
        break;
      case "plangate": {
        const { key, kind: _kind, expired, ...gate } = item;
        out.push({
          key: rowKey(turnId, "planGate", key),
          kind: "planGate",
          turnId,
          ...gate,
          ...(expired && { expired }),
        });
        break;
      }
      case "schedule":
      case "superseded":
      case "divider":
        out.push({ ...item, key: rowKey(turnId, item.kind, item.key), turnId });
    }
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
