import { isRecord, jsonOf, textOf } from "@/core/contract/outsideData";
import {
  type SessionImportErrorReasonValues,
  SessionImportOriginValues,
} from "@/core/contract/values/sessionImport";

/** What this service puts into a package: a JSON document. */
export type SessionPackage = {
  version: number;
  /** The agent that recorded the session. */
  source: string;
  title: string;
  messages: readonly PackagedMessage[];
};

type PackagedMessage = { role: "user" | "assistant"; text: string };

export const PACKAGE_VERSION = 1;

export type ImportReason = (typeof SessionImportErrorReasonValues)[number];

/** The session in a package, or why it can't be taken. */
export function readPackage(bytes: Buffer): SessionPackage | ImportReason {
  const found = jsonOf(bytes.toString());
  if (!isRecord(found) || typeof found.version !== "number") return "cshare_corrupt";
  if (found.version !== PACKAGE_VERSION) return "unsupported_version";
  const source = SessionImportOriginValues.find((each) => each === found.source);
  if (!source) return "unsupported_source";
  const messages = Array.isArray(found.messages) ? found.messages.filter(isMessage) : [];
  if (messages.length === 0) return "unsupported_format";
  return { version: PACKAGE_VERSION, source, title: textOf(found.title) ?? "", messages };
}

const isMessage = (value: unknown): value is PackagedMessage =>
  isRecord(value) &&
  (value.role === "user" || value.role === "assistant") &&
  typeof value.text === "string";
