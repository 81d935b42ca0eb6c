import type { ComponentType } from "react";
import type { ProjectFileEntry } from "@/core/contract/project";

type None = undefined;
type OfSession = { sessionId: string };

/** Every screen's route and what it is opened with. */
export type RouteParams = {
  Login: { email?: string; mode?: string } | None;
  Home: None;
  Drawer: None;
  Sessions: None;
  Search: None;
  /** With `picked` the project is one that the user has just chosen, not the one the sheet is for. */
  NewSession:
    | { projectId?: string; picked?: boolean; text?: string; execMachineId?: string }
    | None;
  Projects: None;
  Project: { projectId: string };
  /** With `returnTo` the project goes to that sheet beneath, in place of its own page being opened. */
  NewProject: { step?: "pick" | "github"; returnTo?: "NewSession" } | None;
  MoveProject: OfSession;

  /** `jump` is the key of the row to scroll to. */
  Chat: OfSession & { title?: string; jump?: string };
  ChatPanel: OfSession & { tab?: string; focus?: string };
  /** Without a session, these two choose for the next new one. */
  ChatModel: { sessionId?: string; page?: "main" | "source" | "effort" | "harness" } | None;
  /** `onDevice` says of the new session that it is to run on a machine of the user's own. */
  ChatPermission: { sessionId?: string; onDevice?: boolean } | None;
  ChatReport: OfSession & { seq: number };
  SideChat: OfSession & { draft?: string };
  Diff: OfSession & { file?: string };
  ChatMap: OfSession;
  Preview: OfSession & { url?: string };

  Settings: { screen?: RouteName; params?: object } | None;
  /** The first page of the stack inside "Settings". */
  SettingsHome: None;
  SettingsAccount: None;
  SettingsProfile: None;
  SettingsGeneral: None;
  SettingsLanguage: None;
  SettingsPalette: None;
  SettingsDisplay: None;
  ModelsKeys: None;
  PlusModels: None;
  AddModels: None;
  UsagePriority: None;
  SubscriptionDetail: { accountId: string };
  SubscriptionAdd: None;
  KeyEditor: { byokId?: string } | None;
  KeyProvider: None;
  KeyModels: None;
  UsageAnalytics: None;
  NotificationSettings: None;
  /** Without a device, the first one. */
  Devices: { machineId?: string } | None;
  SettingsComputer: None;
  CloudPlan: None;
  AdminRisk: { mode: "first" | "enable"; sessionId?: string };
  PlusEntry: { sessionId?: string } | None;
  PlusReady: { sessionId?: string } | None;
  PlusManage: None;
  DesignSystem: None;

  Computer: None;
  Live: { mode?: string; sessionId?: string } | None;
  LiveSheet: { sessionId?: string } | None;
  Schedules: None;
  ScheduleEdit: { scheduleId?: string } | None;
  Sync: None;
  Conflict: { projectId?: string } | None;
  Upload: { projectId?: string; uploadId?: string } | None;
  Notifications: { unread?: boolean } | None;
  Integrations: { tab?: string } | None;
  Connectors: None;
  ConnectorDetail: { connectorId: string };
  ConnectorConnect: { connectorId: string };
  Plugins: { kind?: string } | None;
  Imports: None;
  Capabilities: None;
  WorkspaceFeature: {
    featureId: string;
    projectId?: string;
    state?: string;
    /** What the files of a project begin with. */
    entry?: ProjectFileEntry;
  };
  Assistant: { view?: string } | None;

  /** For developers: stands in for a screen that is still to come. */
  Placeholder: { title: string; milestone: string; scenes?: string };
};

export type RouteName = keyof RouteParams;

export type ScreenProps<Name extends RouteName = RouteName> = {
  route: { key: string; name: Name; params: RouteParams[Name] };
};

/** What the app sets of a screen's options; the names are React Navigation's, but for `movesByHeader`. */
export type RouteOptions = {
  title?: string;
  headerShown?: boolean;
  /** For a page that bears its name itself: with an empty `title` alone, an empty heading would remain. */
  headerTitle?: () => null;
  /** Absent for a page that is simply pushed. */
  presentation?: "formSheet" | "modal" | "transparentModal" | "fullScreenModal";
  /** Heights at which a sheet rests, as fractions of the screen's. */
  sheetAllowedDetents?: number[] | "fitToContents";
  sheetGrabberVisible?: boolean;
  /** For a sheet whose lists come after it has opened: on Android a pull down on them would else close it. */
  movesByHeader?: true;
  animation?: "none";
  gestureEnabled?: boolean;
  /** Where fingers move something to the right. Since iOS 26 that goes back, wherever it begins. */
  fullScreenGestureEnabled?: false;
  /** For a list that is upside down, which an iPhone would else blur at the wrong end. */
  scrollEdgeEffects?: { top: "hidden"; bottom: "hidden" };
  /** Upright, unless a screen asks for the device's own choice. */
  orientation?: "portrait_up" | "default";
};

/** A path that holds the paths of a stack inside the route. */
export type NestedPaths = {
  path: string;
  initialRouteName: RouteName;
  screens: Partial<Record<RouteName, string>>;
};

/** One screen of the route table. */
export type RouteRecord<Name extends RouteName = RouteName> = {
  [Each in Name]: {
    name: Each;
    /**
     * `() => ChatScreen`, with a plain import: the screen's code runs when this is first called. It
     * is called at every render and must return the same component, or the screen would remount.
     */
    getComponent: () => ComponentType<ScreenProps<Each>>;
    /** A function is called at every render, so that titles follow the language. */
    options: RouteOptions | ((props: ScreenProps<Each>) => RouteOptions);
    /** Behind the app's scheme; empty for the screen that the bare scheme opens, absent for none. */
    path?: string | NestedPaths;
    /** Only there while nobody is signed in; all others only while somebody is. */
    signedOut?: boolean;
  };
}[Name];
