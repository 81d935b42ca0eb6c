import { type Empty, type Entries, entry, type Open, patient } from "./entry";
import type { ErrorBody } from "./errorCodes";
import type {
  SessionImportFormatValues,
  SessionImportOriginValues,
  SessionImportStatusValues,
} from "./values/sessionImport";

/** A session that was recorded elsewhere, on its way to becoming one of the user's own. */
export type SessionImport = {
  import_id?: string;
  status: Open<typeof SessionImportStatusValues>;
  /** The new session, once there is one. */
  session_id?: string;
  message_count?: number;
  /** Why it failed. Its details may give a reason, and the session that the package became earlier. */
  error?: Partial<ErrorBody>;
};

/** Where sessions can come from, and how many more may come today. */
export type ImportOrigins = {
  origins?: readonly ImportOrigin[];
  daily_limit: number;
  remaining_today?: number;
};

export type ImportOrigin = {
  source: Open<typeof SessionImportOriginValues>;
  label?: string;
};

export const sessionImportCalls = {
  "session.ListImportOrigins": entry<{ params: Empty; reply: ImportOrigins }>("daily_limit"),
  "session.CreateSessionImport": patient<{
    params: {
      format: Open<typeof SessionImportFormatValues>;
      byte_size: number;
      /** As 64 digits in lower case. */
      sha256: string;
    };
    reply: { import_id: string; upload_url: string };
  }>("import_id", "upload_url"),
  "session.CommitSessionImport": patient<{ params: Empty; reply: SessionImport }>("status"),
  "session.GetSessionImport": entry<{ params: Empty; reply: SessionImport }>("status"),
} satisfies Entries;
