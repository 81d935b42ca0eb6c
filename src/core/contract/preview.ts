import { type Empty, type Entries, entry, type Open } from "./entry";
import type { PreviewTunnelStateValues } from "./values/previews";

/** Something that the session's computer serves on a port. */
export type PreviewPort = {
  port: number;
  name?: string;
  process?: string;
  project_id?: string;
  session_id?: string;
};

export const previewCalls = {
  /** A picture of the cloud computer's screen, `w` points wide. */
  "preview.GetDesktopSnapshot": entry<{
    params: { w?: number };
    reply: { content_type: string; image_base64: string };
  }>("image_base64"),
  "preview.ListPorts": entry<{
    params: Empty;
    reply: { previews?: readonly PreviewPort[] };
  }>(),
  "preview.OpenFile": entry<{ params: { path: string }; reply: { url: string } }>("url"),
  "preview.OpenSite": entry<{
    /** `frame` says whether the page will be shown inside another. */
    params: { port: number; path?: string; frame?: boolean };
    reply: { url: string; tunnel_state?: Open<typeof PreviewTunnelStateValues> };
  }>("url"),
} satisfies Entries;
