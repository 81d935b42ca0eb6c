import type { FileBytes } from "@/common/files/transfer";
import type { KeyedMsg } from "@/common/format/keyedMsg";
import { ApiError, detail, isCode, NetworkError, serverErrorText } from "@/core/api/errors";
import type { ParamsOf, ReplyOf } from "@/core/contract/calls";
import { textOf } from "@/core/contract/outsideData";
import type { SessionImport } from "@/core/contract/sessionImport";
import type { SessionImportErrorReasonValues } from "@/core/contract/values/sessionImport";
import { ownValue } from "@/core/ownValue";
import { counted } from "@/i18n/counted";
import { getLocale, languageOf } from "@/i18n/locale";
import { errText } from "@/i18n/t";
import { textKey } from "@/i18n/textKey";

/*
 * Brings a session package into the user's workspace. Only the service reads what is in one; here it
 * is a file with a name, a size and a digest.
 */

export const MAX_CSHARE_BYTES = 50 * 1024 * 1024;
export const CSHARE_CONTENT_TYPE = "application/zip";

/** Why the service refuses a package. */
export const IMPORT_REASON_KEY: Readonly<
  Record<(typeof SessionImportErrorReasonValues)[number], string>
> = {
  too_large: textKey("The file is too large. Session packages can be up to 50 MB"),
  cshare_corrupt: textKey("The session package is damaged and can’t be read. Export it again"),
  unsupported_version: textKey(
    "This session package version isn’t supported. Export it again with the latest app",
  ),
  unsupported_source: textKey(
    "Session packages from this source aren’t supported yet. Radiza Duze, Codex and Corvane are supported",
  ),
  unsupported_format: textKey("This file isn’t a session record that can be imported"),
  size_mismatch: textKey("The upload was incomplete. Import again"),
  sha256_mismatch: textKey("The uploaded file doesn’t match the one you chose. Import again"),
  already_imported: textKey("This session was already imported"),
  not_uploaded: textKey("The file hasn’t finished uploading. Import again"),
  project_not_on_cloud: textKey(
    "The selected project is only on this computer and can’t be imported to the cloud. Choose another project or import as a standalone chat",
  ),
  redact_failed: textKey("Redaction is temporarily unavailable. Try again later"),
  interrupted: textKey("The import took too long and was stopped. Import again"),
  busy: textKey("Too many imports right now. Try again later"),
};

export type ImportStage = "hashing" | "uploading" | "processing";

/** All that an import does outside itself. `Body` is what the platform hashes and sends. */
export type ImportPorts<Body = Uint8Array> = {
  read(uri: string): Promise<FileBytes<Body>>;
  sha256(body: Body): Promise<string>;
  create(
    request: ParamsOf<"session.CreateSessionImport">,
  ): Promise<ReplyOf<"session.CreateSessionImport">>;
  /** The HTTP status with which the package was taken or refused. */
  put(url: string, body: Body): Promise<number>;
  commit(importId: string): Promise<SessionImport>;
  get(importId: string): Promise<SessionImport>;
  sleep(ms: number): Promise<void>;
  /** Whether nobody waits for the result any more. */
  aborted(): boolean;
  stage(stage: ImportStage): void;
};

/** What to tell the user; `sessionId` is what the package has become earlier. */
export type ImportFailure = KeyedMsg & { sessionId?: string };

export type ImportResult =
  { ok: true; sessionId: string; messageCount?: number } | ({ ok: false } & ImportFailure);

type PackageFile = { uri: string; name: string; size?: number };

type Options = { pollMs?: number; dailyLimit?: number };

const DAILY_LIMIT = 100;

export function checkCshare({ name, size }: Omit<PackageFile, "uri">): ImportFailure | undefined {
  if (!name.toLowerCase().endsWith(".cshare")) {
    return { key: textKey("Only .cshare session packages can be imported") };
  }
  if (size === 0) return { key: textKey("The file is empty") };
  if (size !== undefined && size > MAX_CSHARE_BYTES) return { key: IMPORT_REASON_KEY.too_large };
  return undefined;
}

/** Ends with a result in every case. An import that the service has begun goes on there by itself. */
export async function importCshare<Body>(
  ports: ImportPorts<Body>,
  { uri, name, size }: PackageFile,
  { pollMs = 1500, dailyLimit = DAILY_LIMIT }: Options = {},
): Promise<ImportResult> {
  const refused = checkCshare({ name, size });
  if (refused) return { ok: false, ...refused };
  try {
    ports.stage("hashing");
    const { body, size: byte_size } = await ports.read(uri);
    // A picker may not know the size, or have told that of an earlier version.
    const refusedNow = checkCshare({ name, size: byte_size });
    if (refusedNow) return { ok: false, ...refusedNow };
    const sha256 = await ports.sha256(body);
    const request = { format: "cshare", byte_size, sha256 } as const;
    const { import_id, upload_url } = await ports.create(request);

    ports.stage("uploading");
    const status = await ports.put(upload_url, body);
    if (status < 200 || status >= 300) {
      const key = textKey("Upload failed (HTTP {status}). Import again");
      return { ok: false, key, vars: { status } };
    }

    ports.stage("processing");
    let latest = await ports.commit(import_id);
    while (latest.status === "pending_upload" || latest.status === "processing") {
      if (ports.aborted()) {
        const key = textKey(
          "You left the page. The import continues in the background; check the sidebar later",
        );
        return { ok: false, key };
      }
      await ports.sleep(pollMs);
      latest = await ports.get(import_id);
    }
    const { session_id: sessionId, message_count: messageCount } = latest;
    if (latest.status !== "succeeded" || !sessionId) return { ok: false, ...failedImport(latest) };
    return { ok: true, sessionId, messageCount };
  } catch (error) {
    return { ok: false, ...cshareErrorFailure(error, dailyLimit) };
  }
}

export function cshareErrorFailure(error: unknown, dailyLimit = DAILY_LIMIT): ImportFailure {
  if (error instanceof NetworkError) {
    return { key: textKey("Network error. The import didn’t finish. Try again") };
  }
  if (isCode(error, "LIMIT_EXCEEDED")) {
    const key = counted(
      dailyLimit,
      textKey("You’ve reached today’s limit of {n} import. Try again tomorrow"),
      textKey("You’ve reached today’s limit of {n} imports. Try again tomorrow"),
    );
    return { key, vars: { n: dailyLimit } };
  }
  const known = error instanceof ApiError ? reasonFailure(error.body) : undefined;
  return known ?? otherFailure(errText(error));
}

export function failedImport({ error }: SessionImport): ImportFailure {
  if (!error) return otherFailure();
  const { code = "", message } = error;
  const language = languageOf(getLocale());
  return reasonFailure(error) ?? otherFailure(serverErrorText({ code, message }, language));
}

function reasonFailure(body: { details?: unknown } | undefined): ImportFailure | undefined {
  const reason = detail(body, "reason");
  const key = reason && ownValue(IMPORT_REASON_KEY, reason);
  if (!key) return undefined;
  const sessionId = reason === "already_imported" ? detail(body, "session_id") : undefined;
  return sessionId ? { key, sessionId } : { key };
}

function otherFailure(text?: string): ImportFailure {
  const msg = textOf(text);
  return msg
    ? { key: textKey("Import failed: {msg}"), vars: { msg } }
    : { key: textKey("Import failed. Try again") };
}
