import { contained, IGNORE_THROWN, type OnThrown } from "@/core/contained";
import type { PlanItem } from "../fold/foldItem";
import type { TimelineBlock } from "../fold/timelineBlock";
import { sameData } from "../rows/sameData";
import { type BlockScan, marksFrom, type PlacedTool, type RunMark, scanBlock } from "./blockScan";
import {
  lastTurnEnded,
  runBeginnings,
  type SubagentEnd,
  sameEnd,
  settleSubagentView,
  subagentEndMark,
} from "./settling";
import {
  type AgentPlan,
  NO_SUBAGENTS,
  type SubagentsResult,
  type SubagentView,
} from "./subagentsResult";
import { minimalView, type NestedTool, subagentFinished, subagentView } from "./subagentView";

/** How a subagent came out last time, and what from. */
type Derived = {
  tool: PlacedTool["item"];
  position: number;
  /** As its own events tell it, and then with the end that was found for it. */
  raw: SubagentView;
  end: SubagentEnd | undefined;
  view: SubagentView;
};

/** Parents come from outside and might form a ring. */
const DEPTH_MAX = 1000;

/**
 * Derives a session's subagents from its timeline blocks, and only those anew that changed blocks
 * speak of. Whatever comes out as it was is the same object as before, also across a rebuild of all
 * blocks and, through `start`, from one opening of the session to the next.
 */
export class SubagentsDeriver {
  result: SubagentsResult;

  private blocks: readonly TimelineBlock[] = [];
  private scans: readonly BlockScan[] = [];
  private readonly derived = new Map<string, Derived>();
  private idle = false;
  /** By tool call, the call that started the subagent which made it. */
  private readonly parents = new Map<string, string>();
  /** The values of `parents`, to know at once that a tool call has no calls below it. */
  private readonly withKids = new Set<string>();
  /**
   * Ends of background subagents that an idle session brought. They hold when the session gets busy
   * again, or the subagents would seem to come back to life.
   */
  private readonly idleEnds = new Map<string, SubagentEnd>();

  constructor(
    start: SubagentsResult = NO_SUBAGENTS,
    private readonly onThrown: OnThrown = IGNORE_THROWN,
  ) {
    this.result = start;
  }

  /** Whether `result` changed. `sessionIdle`: the session is idle and no subagent runs behind it. */
  update(
    blocks: readonly TimelineBlock[],
    { sessionIdle = false }: { sessionIdle?: boolean } = {},
  ): boolean {
    const { touched, changedFrom } = this.takeIn(blocks);
    const idle = sessionIdle && lastTurnEnded(blocks);
    const sameIdle = idle === this.idle;
    const beginsRun = runBeginnings(this.scans);
    const views = new Map<string, SubagentView>();

    this.scans.forEach((scan, block) => {
      for (const top of scan.tops) {
        const id = top.item.tool.tool_call_id;
        if (views.has(id)) continue;
        const position = views.size + 1;
        const before = this.derived.get(id);
        const isKept =
          before?.tool === top.item && before.position === position && !touched.has(id);
        if (isKept && sameIdle && hasEnded(before, changedFrom, idle)) {
          views.set(id, before.view);
          continue;
        }
        const raw = isKept ? before.raw : this.rawView(top, block, position);
        const end = this.endOf(raw, block, idle, beginsRun);
        const view =
          before && before.raw === raw && sameEnd(before.end, end)
            ? before.view
            : this.known(settleSubagentView(raw, end));
        this.derived.set(id, { tool: top.item, position, raw, end, view });
        views.set(id, view);
      }
    });
    this.idle = idle;
    if (this.derived.size > views.size) {
      for (const id of this.derived.keys()) if (!views.has(id)) this.derived.delete(id);
    }
    return this.publish(views, this.scans.findLast((scan) => scan.plan)?.plan);
  }

  /**
   * Reads the new blocks. `touched`: the subagents that they, or blocks now gone, speak of.
   * `changedFrom`: the log up to there reads as before.
   */
  private takeIn(blocks: readonly TimelineBlock[]): { touched: Set<string>; changedFrom: number } {
    const changed: BlockScan[] = [];
    let changedFrom = this.blocks[blocks.length]?.firstSeq ?? Number.POSITIVE_INFINITY;
    const scans = blocks.map((block, index) => {
      const old = this.scans[index];
      if (old && this.blocks[index] === block) return old;
      changedFrom = Math.min(changedFrom, block.firstSeq);
      const scan = scanBlock(block);
      changed.push(scan);
      if (old) changed.push(old);
      for (const [parent, kids] of scan.kids) {
        this.withKids.add(parent);
        for (const { item } of kids) this.parents.set(item.tool.tool_call_id, parent);
      }
      return scan;
    });
    changed.push(...this.scans.slice(blocks.length));
    this.blocks = blocks;
    this.scans = scans;
    const touched = changed.flatMap(({ tops, kids }) => [
      ...tops.map(({ item }) => item.tool.tool_call_id),
      ...[...kids.keys()].map((id) => this.topOf(id)),
    ]);
    return { touched: new Set(touched), changedFrom };
  }

  private topOf(toolCallId: string): string {
    let top = toolCallId;
    for (let depth = 0; depth < DEPTH_MAX; depth++) {
      const parent = this.parents.get(top);
      if (parent === undefined) break;
      top = parent;
    }
    return top;
  }

  /** A call that throws costs its subagent the details, the same live as after a new opening. */
  private rawView(top: PlacedTool, block: number, position: number): SubagentView {
    const { onThrown } = this;
    const view = () => subagentView(this.nest(top, block), position, onThrown);
    return contained("a subagent", onThrown, view) ?? minimalView(top.item, position);
  }

  /** Finds the tool calls below one, which may lie in any block from its own on. */
  private nest(tool: PlacedTool, block: number, visited = new Set<string>()): NestedTool {
    const id = tool.item.tool.tool_call_id;
    if (!this.withKids.has(id) || visited.has(id)) return { item: tool.item, children: [] };
    visited.add(id);
    const children: NestedTool[] = [];
    for (let index = block; index < this.scans.length; index++) {
      for (const kid of this.scans[index]?.kids.get(id) ?? []) {
        if (index === block && kid.position <= tool.position) continue;
        children.push(this.nest(kid, index, visited));
      }
    }
    return { item: tool.item, children };
  }

  private endOf(
    raw: SubagentView,
    block: number,
    idle: boolean,
    beginsRun: (mark: RunMark) => boolean,
  ): SubagentEnd | undefined {
    if (subagentFinished(raw.status)) return undefined;
    const { id, background } = raw;
    const launchRun = this.scans[block]?.launchRuns.get(id);
    const end = subagentEndMark(raw, launchRun, marksFrom(this.scans, block), idle, beginsRun);
    if (!end) return this.idleEnds.get(id);
    if (idle && background) this.idleEnds.set(id, end);
    return end;
  }

  private known(view: SubagentView): SubagentView {
    const current = this.result.byId.get(view.id);
    return current && sameData(current, view) ? current : view;
  }

  private publish(
    views: ReadonlyMap<string, SubagentView>,
    planItem: PlanItem | undefined,
  ): boolean {
    const { ids, byId, latestPlan } = this.result;
    const newIds = [...views.keys()];
    const sameIds = newIds.length === ids.length && newIds.every((id, index) => id === ids[index]);
    const sameViews = sameIds && ids.every((id) => views.get(id) === byId.get(id));
    const plan = planOf(planItem, latestPlan);
    if (sameViews && plan === latestPlan) return false;
    this.result = {
      ids: sameIds ? ids : newIds,
      byId: sameViews ? byId : views,
      ...(plan && { latestPlan: plan }),
    };
    return true;
  }
}

/**
 * Whether a subagent has ended for good, by itself or at a mark in front of `seq`. An end that only
 * an idle session brought may still give way to a later mark.
 */
function hasEnded({ raw, end }: Derived, seq: number, idle: boolean): boolean {
  if (subagentFinished(raw.status)) return true;
  if (typeof end !== "object" || end.seq >= seq) return false;
  return idle || !raw.background || end.kind !== "turnEnd";
}

function planOf(
  item: PlanItem | undefined,
  previous: AgentPlan | undefined,
): AgentPlan | undefined {
  if (!item) return undefined;
  const plan: AgentPlan = {
    planId: item.planId,
    items: item.items,
    ...(item.explanation && { explanation: item.explanation }),
    ...(item.at && { at: item.at }),
  };
  return previous && sameData(previous, plan) ? previous : plan;
}
