import type { AttachmentPayload } from "../fold/eventPayloads";
import type {
  AssistantItem,
  FoldItem,
  ModelSwitchItem,
  NoticeItem,
  ResultItem,
  ThinkingItem,
  ToolItem,
  TurnItem,
  UserItem,
} from "../fold/foldItem";
import { mswitchParts, mswitchPreMsg } from "../labels/modelSwitch";
import { type AnswerChunk, splitAnswerChunks } from "../text/answerChunks";
import type {
  AnswerChunkRow,
  DisplayRow,
  ErrorRow,
  MediaRow,
  ResultRow,
  RowAttachment,
  StatusRow,
  ThinkingRow,
  UserRow,
} from "./displayRow";
import { rowKey } from "./rowKey";

/**
 * Rows of single items. Fields without a value are absent, not undefined: rows are compared field
 * by field.
 */

/** The number of the event that an item was made from, where it is a single one. */
export function itemSeq(item: FoldItem): number | undefined {
  if ("seq" in item) return item.seq;
  const { key } = item;
  if (!key.startsWith("s") && !key.startsWith("tn")) return undefined;
  const seq = Number(key.slice(key.startsWith("tn") ? 2 : 1));
  return Number.isNaN(seq) ? undefined : seq;
}

/** Items whose rows depend on nothing else. */
export type SingleItem = Exclude<FoldItem, ToolItem | ResultItem>;

export function itemRows(turnId: string, item: SingleItem): readonly DisplayRow[] {
  switch (item.kind) {
    case "turn":
      return turnRows(turnId, item);
    case "user":
      return [userRow(turnId, item)];
    case "assistant":
      return assistantRows(turnId, item);
    case "thinking":
      return [thinkingRow(turnId, item)];
    case "plan": {
      // The agent has emptied it.
      if (item.items.length === 0) return [];
      const { kind, key: _key, seq: _seq, ...plan } = item;
      return [{ key: rowKey(turnId, kind, item.planId), kind, turnId, ...plan }];
    }
    case "approval": {
      const { kind, key: _key, local: _local, ...approval } = item;
      const approvalId = item.approval.approval_id ?? "";
      return [{ key: rowKey(turnId, kind, approvalId), kind, turnId, approvalId, ...approval }];
    }
    case "notice":
      return [noticeRow(turnId, item)];
    case "mswitch":
      return [modelSwitchRow(turnId, item)];
    case "plangate": {
      const { kind: _kind, key, expired, ...gate } = item;
      const row = {
        key: rowKey(turnId, "planGate", key),
        kind: "planGate",
        turnId,
        ...gate,
      } as const;
      return [expired ? { ...row, expired } : row];
    }
    case "schedule":
    case "superseded":
    case "divider":
      return [{ ...item, key: rowKey(turnId, item.kind, item.key), turnId }];
  }
}

export function resultRow(turnId: string, item: ResultItem, turn?: TurnItem): ResultRow {
  const { kind, key, ...result } = item;
  return {
    key: rowKey(turnId, kind, key),
    kind,
    turnId,
    ...ofEvent(item),
    ...result,
    ...(turn?.endAt && { at: turn.endAt }),
    ...(turn?.sources && { sources: turn.sources }),
  };
}

function ofEvent(item: FoldItem): { seq?: number } {
  const seq = itemSeq(item);
  return seq === undefined ? {} : { seq };
}

export function rowAttachment(payload: AttachmentPayload): RowAttachment {
  return {
    id: payload.ref ?? "",
    kind: payload.kind ?? "",
    ...(payload.name !== undefined && { name: payload.name }),
    ...(payload.size !== undefined && { size: payload.size }),
    ...(payload.content_type && { contentType: payload.content_type }),
    ...(payload.derived_from && { derivedFrom: payload.derived_from }),
    ...(payload.annotations?.length && { annotations: payload.annotations }),
    ...(payload.previewUrl && { previewUrl: payload.previewUrl }),
  };
}

function userRow(turnId: string, item: UserItem): UserRow {
  const { kind, key, attachments, ...rest } = item;
  return {
    key: rowKey(turnId, kind, key),
    kind,
    turnId,
    ...rest,
    ...(attachments && { attachments: attachments.map(rowAttachment) }),
  };
}

/** The chunks of the answer's text, then what it shows or hands over. */
function assistantRows(turnId: string, item: AssistantItem): DisplayRow[] {
  const { text, media, files } = item;
  const { chunks } = splitAnswerChunks(text);
  const rows: DisplayRow[] = chunks.map((chunk) =>
    chunkRow(turnId, item, chunk, chunk.index === chunks.length - 1),
  );
  if (media || files) rows.push(mediaRow(turnId, item));
  else if (chunks.length === 0) rows.push(chunkRow(turnId, item, NO_TEXT, true));
  return rows;
}

const NO_TEXT: AnswerChunk = { index: 0, markdown: "" };

function chunkRow(
  turnId: string,
  { seq, parent, key, mid: messageId = key }: AssistantItem,
  { index, markdown }: AnswerChunk,
  last: boolean,
): AnswerChunkRow {
  const row: AnswerChunkRow = {
    key: rowKey(turnId, "answerChunk", `${messageId}#${index}`),
    kind: "answerChunk",
    turnId,
    seq,
    messageId,
    index,
    markdown,
    last,
  };
  return parent ? { ...row, parent } : row;
}

function mediaRow(turnId: string, item: AssistantItem): MediaRow {
  const { seq, parent, media, files, key, mid: messageId = key } = item;
  const caption = media?.find((image) => image.caption)?.caption;
  return {
    key: rowKey(turnId, "media", messageId),
    kind: "media",
    turnId,
    seq,
    messageId,
    images: media?.map(rowAttachment) ?? [],
    ...(parent && { parent }),
    ...(files && { files: files.map(rowAttachment) }),
    ...(caption && { caption }),
  };
}

function thinkingRow(turnId: string, item: ThinkingItem): ThinkingRow {
  const { kind, key, mid: messageId = key, ...rest } = item;
  return {
    key: rowKey(turnId, kind, messageId),
    kind,
    turnId,
    ...ofEvent(item),
    messageId,
    ...rest,
  };
}

/** The turn's boundary, and the head of the run; `runHeads` completes the latter. */
function turnRows(turnId: string, item: TurnItem): DisplayRow[] {
  const turn = {
    turnId,
    ...ofEvent(item),
    startedAt: item.at,
    ...(item.endAt && { endedAt: item.endAt }),
    ...(item.end && { end: item.end }),
    ...(item.durationMs !== undefined && { durationMs: item.durationMs }),
    ...(item.continued && { continued: item.continued }),
  };
  const { key } = item;
  return [
    { key: rowKey(turnId, "turnGap", key), kind: "turnGap", ...turn },
    {
      key: rowKey(turnId, "runHead", key),
      kind: "runHead",
      ...turn,
      ...(item.waitedMs !== undefined && { waitedMs: item.waitedMs }),
      runId: key,
      approvals: [],
      process: [],
    },
  ];
}

function noticeRow(turnId: string, item: NoticeItem): ErrorRow | StatusRow {
  const { key, tone, text, msg, action, rn } = item;
  const shared = {
    turnId,
    ...ofEvent(item),
    text,
    ...(msg && { msg }),
    ...(action && { action }),
  };
  if (tone === "danger") {
    return {
      key: rowKey(turnId, "error", key),
      kind: "error",
      ...shared,
      ...(item.code && { code: item.code }),
      ...(item.detail && { detail: item.detail }),
      ...(item.retryable !== undefined && { retryable: item.retryable }),
    };
  }
  return {
    key: rowKey(turnId, "status", key),
    kind: "status",
    ...shared,
    variant: rn ? "runEnv" : "notice",
    tone,
    ...(item.icon && { icon: item.icon }),
    ...(rn && { runEnv: rn }),
    ...(item.timer && { timer: item.timer }),
    ...(item.regroup && { regroup: item.regroup }),
    ...(item.envWait && { envWait: item.envWait }),
  };
}

function modelSwitchRow(turnId: string, item: ModelSwitchItem): StatusRow {
  const { kind: _kind, key, reason: _reason, from: _from, toRef: _toRef, ...modelSwitch } = item;
  const { source } = item;
  const { pre, name, post } = mswitchParts(item);
  // The English line differs in its beginning and in how it names who pays for the model.
  const sourceEn = item.sourceMsg?.en ?? source ?? "";
  const nameEn = item.sourceOnly && source ? sourceEn : name;
  const en = `${mswitchPreMsg(item).en}${nameEn}${post && ` · ${sourceEn}`}`;
  const zh = `${pre}${name}${post}`;
  return {
    key: rowKey(turnId, "status", key),
    kind: "status",
    turnId,
    ...ofEvent(item),
    variant: "modelSwitch",
    text: zh,
    msg: { zh, en },
    modelSwitch,
  };
}
