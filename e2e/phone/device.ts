import { randomUUID } from "node:crypto";
import { readFileSync } from "node:fs";
import { Database } from "node-sqlite3-wasm";
import { WINDOW } from "./layout";

export type System = "android" | "ios";

const cacheFolderOf = (system: System) =>
  system === "ios"
    ? `file:///var/mobile/Containers/Data/Application/${randomUUID()}/Library/Caches/`
    : "file:///data/user/0/corvane/cache/";

/** What a phone keeps while the app is closed, and its way to the service. */
export class Device {
  readonly databases = new Map<string, Database>();
  readonly secrets = new Map<string, string>();
  /** Which of the secrets a backup takes to another iPhone. */
  readonly movingSecrets = new Set<string>();
  /** How many more times reading a secret fails. Android’s keystore recovers at times, or never. */
  readonly refusedSecrets = new Map<string, number>();
  /** When the app was installed. Deleting it leaves an iPhone's secrets where they are. */
  installedAt = Date.now();
  /** Those in the app's cache folder, by address. */
  readonly files = new Map<string, { bytes: Buffer<ArrayBuffer>; writtenAt: number }>();
  cacheFolder: string;
  /** The picture that whoever opens the photo library picks, and whoever opens the camera takes. */
  readonly photo = { name: "dial.png", type: "image/png", bytes: readFileSync("assets/icon.png") };
  /** Of every picture: none is ever decoded. */
  pictureSize = { width: 320, height: 240 };
  readonly notifications = {
    /** Whether the app may notify. */
    allowed: false,
    /** Whether pushes reach it. */
    reachable: false,
    /** What the system shows of earlier ones. */
    shown: [] as { request: { identifier: string } }[],
    /** The number at the app's icon. */
    badge: 0,
    /** The one that the user starts the app with. */
    opened: null as object | null,
    /** Presses one while the app runs. */
    press: (_notification: object) => {},
  };
  /** The documents that are picked; without any, whoever opens the picker closes it again. */
  documents: {
    name: string;
    type: string;
    bytes: Buffer<ArrayBuffer>;
    /** Whether Android gets it piece by piece, as from some clouds. */
    isStreamed?: boolean;
  }[] = [];
  /** Whether copies of documents wait until `finishCopies`. */
  copiesSlowly = false;
  finishCopies = () => {};
  /** Whose account the sign-in page is left with. */
  person = "usr_mara";
  /** The link that the user starts the app with. */
  startLink: string | null = null;
  /** Whether somebody leaves the browser's page open; once it is there, so is `finishInBrowser`. */
  lingers = false;
  finishInBrowser?: () => void;
  /** The page of Android's tab in which nobody has signed in yet. The tab outlives the app. */
  tabPage?: string;
  /** Leads from the browser back to the app. */
  follow = (_link: string) => {};
  isOnline = true;
  /** In which its owner has set it. Android tells the app by making its window anew. */
  language = "en-US";
  /** How many milliseconds it takes to ask the service something and to hear its answer, on top of its work. */
  lineMs = 0;
  /** The buttons of the system's dialog that waits for an answer, by their labels. */
  question?: ReadonlyMap<string, () => void>;
  /** What was offered to other apps, each time all that they were given. */
  readonly shared: string[][] = [];
  clipboard = "";
  /** The animations that go on until the app stops them. */
  readonly loops = new Set<number>();
  /** What keeps the screen on, by the tag under which each asked. */
  readonly keptOnBy = new Set<string>();
  /** How large its window is. The app learns of a change when it starts. */
  window = WINDOW;
  /** How many times the usual size its owner has the letters; read when the app starts. */
  fontScale = 1;
  /** What a screen reader was told to say. */
  readonly announced: string[] = [];
  /** How the app has its keyboard, dialogs and pickers drawn: "light", "dark" or as the phone is set. */
  systemViews = "unspecified";
  /** How Android draws the clock and its like: "light-content" or "dark-content". */
  statusBar = "";
  /** The same of Android's own buttons: "light" or "dark". */
  buttons = "";
  /** What the app is built with. A development bundle reads it when it starts. */
  settings: Record<string, string>;
  /** Where servers of other parties are played, by their host. */
  readonly stubs = new Map<string, string>();

  constructor(
    readonly system: System,
    service: string,
  ) {
    this.settings = { EXPO_PUBLIC_LOCAL_SERVICE: service };
    this.cacheFolder = cacheFolderOf(system);
  }

  write(uri: string, bytes: Buffer<ArrayBuffer>): void {
    this.files.set(uri, { bytes, writtenAt: Date.now() });
  }

  /** A new version of the app is installed, which an iPhone gives another folder. */
  updateApp(): void {
    const before = this.cacheFolder;
    this.cacheFolder = cacheFolderOf(this.system);
    for (const [uri, file] of [...this.files]) {
      this.files.delete(uri);
      this.files.set(uri.replace(before, this.cacheFolder), file);
    }
  }

  async untilCopied(): Promise<void> {
    if (!this.copiesSlowly) return;
    await new Promise<void>((resolve) => {
      const others = this.finishCopies;
      this.finishCopies = () => {
        others();
        resolve();
      };
    });
  }

  database(path: string): Database {
    const database = this.databases.get(path) ?? new Database();
    this.databases.set(path, database);
    return database;
  }

  /** Until whoever is in the browser goes on there. */
  async untilReady(): Promise<void> {
    if (!this.lingers) return;
    await new Promise<void>((resolve) => {
      this.finishInBrowser = resolve;
    });
  }

  /** Takes as long as whatever is sent, or received. */
  async onItsWay(): Promise<void> {
    if (this.lineMs > 0) await new Promise((resolve) => setTimeout(resolve, this.lineMs / 2));
  }

  /** A request of the app. */
  async fetch(url: string, request: RequestInit): Promise<Response> {
    await this.onItsWay();
    const reply = await fetch(this.route(url), request);
    await this.onItsWay();
    return reply;
  }

  /** Where a request of the app really goes. Nothing leaves this machine. */
  route(url: string): string {
    const { origin, host } = new URL(url);
    const address = url.replace(origin, this.stubs.get(host) ?? origin);
    if (!this.isOnline || new URL(address).hostname !== "127.0.0.1") throw new Error("Offline");
    return address;
  }
}
