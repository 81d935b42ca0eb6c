import { asksOnly, type Empty, type Entries, entry, type Open, once, repeatable } from "./entry";
import type {
  DesktopControllerKindValues,
  DesktopModeValues,
  DesktopStreamStateValues,
} from "./values/cloudComputer";
import type {
  PortProtocolValues,
  PreviewRouteValues,
  PreviewTunnelStateValues,
  ShareKindValues,
  ShareScopeValues,
  ShareStatusValues,
} from "./values/previews";

/** Something that the session's computer serves on a port. */
export type PreviewPort = {
  port: number;
  name?: string;
  process?: string;
  project_id?: string;
  session_id?: string;
};

/** A link that shows something of a project to others. */
export type ProjectShare = {
  share_id: string;
  kind?: Open<typeof ShareKindValues>;
  /** The port of a site, else what is shared. */
  target?: string;
  scope?: Open<typeof ShareScopeValues>;
  status?: Open<typeof ShareStatusValues>;
  /** ISO 8601. */
  expires_at?: string;
  /** Told only once, when the share is created. */
  share_url?: string;
};

/** The cloud computer's desktop: whether it can be seen, who controls it, and what works on it. */
export type DesktopStatus = {
  state?: Open<typeof DesktopStreamStateValues>;
  /** Present while a device has control. */
  controller?: DesktopController;
  /** Rises each time that a device takes control. */
  control_epoch?: number;
  running_tasks?: number;
  running_task_list?: readonly DesktopTask[];
};

export type DesktopController = {
  kind?: Open<typeof DesktopControllerKindValues>;
  /** ISO 8601. */
  since?: string;
};

/** A session whose agent works on the cloud computer, or waits there with the state "waiting". */
export type DesktopTask = { session_id: string; title?: string; state?: string };

/** A page that shows the desktop live. */
export type DesktopLink = {
  url: string;
  /** Through the service's relay, or straight to the computer. */
  route?: Open<typeof PreviewRouteValues>;
  mode?: Open<typeof DesktopModeValues>;
  /** Present when the link has control. */
  control_epoch?: number;
};

export const previewCalls = {
  "preview.CreateShare": repeatable<{
    params: {
      kind: "site";
      port: number;
      scope: (typeof ShareScopeValues)[number];
      expires_in_days: number;
    };
    reply: ProjectShare;
  }>("share_id"),
  /** A picture of the cloud computer's screen, `w` points wide. */
  "preview.GetDesktopSnapshot": entry<{
    params: { w?: number };
    reply: { content_type: string; image_base64: string };
  }>("image_base64"),
  "preview.GetDesktopStatus": entry<{ params: Empty; reply: DesktopStatus }>(),
  "preview.ListPorts": entry<{
    params: Empty;
    reply: {
      previews?: readonly PreviewPort[];
      /** All ports, as older services tell them in place of the previews. */
      ports?: readonly (PreviewPort & { protocol?: Open<typeof PortProtocolValues> })[];
    };
  }>(),
  "preview.ListShares": entry<{
    params: Empty;
    reply: { items?: readonly ProjectShare[] };
  }>(),
  "preview.OpenDesktop": asksOnly<{
    params: { mode: (typeof DesktopModeValues)[number]; route?: "direct" };
    reply: DesktopLink;
  }>("url"),
  "preview.OpenFile": asksOnly<{ params: { path: string }; reply: { url: string } }>("url"),
  "preview.OpenSite": asksOnly<{
    /** `frame` says whether the page will be shown inside another. */
    params: { port: number; path?: string; frame?: boolean };
    reply: { url: string; tunnel_state?: Open<typeof PreviewTunnelStateValues> };
  }>("url"),
  /** The desk repeats it, unless control was taken anew. */
  "preview.ReleaseDesktopControl": once<{ params: Empty; reply: Empty }>(),
  "preview.RevokeShare": repeatable<{ params: Empty; reply: ProjectShare }>("share_id"),
} satisfies Entries;
