import { isRecord } from "@/core/contract/outsideData";
import { AssistantActionKindValues } from "@/core/contract/values/assistant";
import { type ActionPayload, configChanges } from "./configChanges";
import { isAppRoute } from "./pageTarget";

type ActionKind = (typeof AssistantActionKindValues)[number];

/** Something that an answer offers to do. Nothing happens until the reader presses it. */
export type AssistantAction = {
  kind: ActionKind;
  title: string;
  /** Of "open_page" alone: the app path to open. */
  route?: string;
  payload?: ActionPayload;
};

const LONGEST_TITLE = 64;

/** What provider keys, GitHub and Slack tokens and AWS key ids begin with. */
const SECRET_PREFIX = /^(?:sk|pk|ghp|gho|github_pat|xoxb|xoxa|xoxp|xapp|AKIA)[-_]?[A-Za-z0-9]/;
const LONG_TOKEN = /^[A-Za-z0-9_\-+/=]{40,}$/;

const looksSecret = (value: string) => SECRET_PREFIX.test(value) || LONG_TOKEN.test(value);

/** One action of an answer, unless anything about it is wrong. */
export function readAction(value: unknown): AssistantAction | undefined {
  if (!isRecord(value)) return undefined;
  const kind = AssistantActionKindValues.find((one) => one === value.kind);
  const title = typeof value.title === "string" ? value.title.trim() : "";
  if (!kind || title === "" || Array.from(title).length > LONGEST_TITLE) return undefined;

  const payload = "payload" in value ? readPayload(value.payload) : {};
  if (!payload) return undefined;
  if (kind === "open_page") {
    return isAppRoute(value.route) ? { kind, title, route: value.route } : undefined;
  }
  if (kind === "apply_config") {
    return configChanges(payload)?.length ? { kind, title, payload } : undefined;
  }
  return "payload" in value ? { kind, title, payload } : { kind, title };
}

function readPayload(value: unknown): ActionPayload | undefined {
  if (!isRecord(value)) return undefined;
  const entries = Object.entries(value).map(([key, entry]) => [key, String(entry)] as const);
  const plain = Object.values(value).every((entry) =>
    ["string", "boolean", "number"].includes(typeof entry),
  );
  if (!plain || entries.some(([, text]) => looksSecret(text))) return undefined;
  return Object.fromEntries(entries);
}
