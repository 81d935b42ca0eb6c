/** What clients with a window of their own can do. */
export const MOBILE_CAPS = {
  isClient: false,
  canSync: false,
  canRunLocal: false,
  canNativePreview: false,
  hasSystemTitlebar: false,
  canSystemNotify: true,
  canLocalFiles: false,
  canSelfUpdate: false,
} as const;

/** Nothing on a phone tells of such a thing. */
const never = () => () => {};

/** Members of the platform that are the same on every phone. */
export const PHONE_FACTS = {
  caps: MOBILE_CAPS,
  previewHost: { mode: "iframe" },
  files: {},
  onCapabilitiesChanged: never,
  onOpenSession: never,
  onOpenRoute: never,
} as const;
