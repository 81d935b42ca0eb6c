import { type Entries, entry } from "./entry";

export const previewCalls = {
  "preview.OpenFile": entry<{ params: { path: string }; reply: { url: string } }>("url"),
  "preview.OpenSite": entry<{
    /** `frame` says whether the page will be shown inside another. */
    params: { port: number; frame?: boolean };
    reply: { url: string };
  }>("url"),
} satisfies Entries;
