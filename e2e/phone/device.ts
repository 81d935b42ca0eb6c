import { readFileSync } from "node:fs";
import { Database } from "node-sqlite3-wasm";

export type System = "android" | "ios";

/** The address of the local service that the bundles are built for. */
const BUILT_FOR = "127.0.0.1:18787";

/** What a phone keeps while the app is closed, and its way to the service. */
export class Device {
  readonly databases = new Map<string, Database>();
  readonly secrets = new Map<string, string>();
  /** By address, as `file:///cache/dial.png`. */
  readonly files = new Map<string, Buffer<ArrayBuffer>>();
  /** The picture that whoever opens the photo library picks. */
  readonly photo = { name: "dial.png", type: "image/png", bytes: readFileSync("assets/icon.png") };
  /** Whose account the sign-in page is left with. */
  person = "usr_mara";
  isOnline = true;

  constructor(
    readonly system: System,
    private readonly service: string,
  ) {}

  database(path: string): Database {
    const database = this.databases.get(path) ?? new Database();
    this.databases.set(path, database);
    return database;
  }

  /** Where a request of the app really goes. Nothing leaves this machine. */
  route(url: string): string {
    const address = url.replace(BUILT_FOR, new URL(this.service).host);
    if (!this.isOnline || new URL(address).hostname !== "127.0.0.1") throw new Error("Offline");
    return address;
  }
}
