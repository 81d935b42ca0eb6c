import { type Entries, entry } from "./entry";

/** Something that the session's computer serves on a port. */
export type PreviewPort = {
  port: number;
  name?: string;
  process?: string;
  project_id?: string;
  session_id?: string;
};

export const previewCalls = {
  "preview.OpenFile": entry<{ params: { path: string }; reply: { url: string } }>("url"),
  "preview.OpenSite": entry<{
    /** `frame` says whether the page will be shown inside another. */
    params: { port: number; frame?: boolean };
    reply: { url: string };
  }>("url"),
} satisfies Entries;
