import type { Script } from "node:vm";
import type { Yoga } from "yoga-layout/load";
import {
  badSheets,
  closedKeyboards,
  endlessLines,
  lossesOf,
  lostArrows,
  missingTexts,
  staleNotes,
} from "./checks";
import type { Device } from "./device";
import { Engine, type LogLevel } from "./engine";
import { browser } from "./expo/browser";
import { expoGlobal, expoModule } from "./expo/core";
import { fetching } from "./expo/fetching";
import { files } from "./expo/files";
import { notifications } from "./expo/notifications";
import { storage } from "./expo/storage";
import { surroundings } from "./expo/surroundings";
import { voice } from "./expo/voice";
import { Layout } from "./layout";
import { type NativeModules, type NativeSide, whole } from "./nativeSide";
import { animation } from "./reactNative/animation";
import { development } from "./reactNative/development";
import { dialogs } from "./reactNative/dialogs";
import { links } from "./reactNative/links";
import { measuring } from "./reactNative/measuring";
import { network } from "./reactNative/network";
import { pictures } from "./reactNative/pictures";
import { scheduling } from "./reactNative/scheduling";
import { system } from "./reactNative/system";
import { webView } from "./reactNative/webView";
import { Screen } from "./screen";
import { SheetLists } from "./sheetLists";

/** A new native module is one function, in a file of its own and in one of these lists. */
const reactNative = [
  animation,
  development,
  dialogs,
  links,
  measuring,
  network,
  pictures,
  scheduling,
  system,
  webView,
];
const expo = [browser, fetching, files, notifications, storage, surroundings, voice];

type Emitter = { emit(event: string, ...payload: unknown[]): void };

/** One run of the app, from its start until the system ends it. */
export class App implements NativeSide {
  readonly engine: Engine;
  readonly screen: Screen;
  readonly sheetLists: SheetLists;
  private readonly callable = new Map<string, () => unknown>();
  private working = 0;
  private rootTag = 1;
  windowLink: string | null = null;
  hasWindow = false;
  isBehind = false;

  constructor(
    readonly device: Device,
    yoga: Yoga,
    bundle: Script,
    readonly fault: (text: string) => void,
  ) {
    const onLog = (level: LogLevel, text: string) => {
      if (level === "warning" || level === "error") fault(`${level}: ${text}`);
    };
    this.engine = new Engine((error) => fault(`thrown: ${textOfError(error)}`), onLog);
    this.screen = new Screen(device, this.engine, new Layout(yoga, device), this.emit);
    this.screen.tree.onCreate = (node) => {
      for (const loss of lossesOf(node, device.system)) fault(loss);
    };
    this.sheetLists = new SheetLists(this.screen);
    this.screen.onPlaced = () => {
      this.sheetLists.look();
      const views = this.screen.tree.all();
      for (const bad of badSheets(views)) fault(bad);
      const spoilt =
        device.system === "ios"
          ? missingTexts(this.screen)
          : [
              ...closedKeyboards(views),
              ...lostArrows(views),
              ...staleNotes(views),
              ...endlessLines(this.screen),
            ];
      for (const bad of spoilt) fault(bad);
    };
    const modulesOf = (
      makers: readonly ((side: NativeSide) => NativeModules)[],
      base = (module: object, _name: string) => module,
    ) =>
      Object.fromEntries(
        makers
          .flatMap((make) => Object.entries(make(this)))
          .map(([name, module]) => [name, module && whole(name, base(module, name), fault)]),
      );
    const expoModules = modulesOf(expo, expoModule);
    Object.assign(this.engine.globals, {
      // A development bundle would put in those that it was built with.
      process: { env: new Proxy({ ...device.settings }, { defineProperty: () => true }) },
      nativeModuleProxy: whole("phone", modulesOf(reactNative), fault),
      expo: { ...expoGlobal, modules: expoModules },
      RN$registerCallableModule: (name: string, make: () => unknown) =>
        this.callable.set(name, make),
      RN$LegacyInterop_UIManager_getConstants: () => ({ ViewManagerNames: [] }),
      RN$LegacyInterop_UIManager_getConstantsForViewManager: () => null,
      __nativeComponentRegistry__hasComponent: () => true,
    });
    this.engine.run(bundle);
    this.openWindow(device.startLink);
  }

  /** Mounts the app. */
  openWindow(link: string | null = null): void {
    const { rootTag } = this;
    this.windowLink = link;
    this.hasWindow = true;
    this.engine.call(() =>
      this.engine.globals.RN$AppRegistry?.runApplication("main", {
        rootTag,
        initialProps: {},
        fabric: true,
      }),
    );
  }

  /** Unmounts the app, whose engine goes on. */
  closeWindow(): void {
    const { rootTag } = this;
    this.hasWindow = false;
    this.engine.call(() => this.engine.globals.RN$stopSurface?.(rootTag));
    // Android numbers its roots in tens.
    this.rootTag += 10;
  }

  emit = (event: string, ...payload: unknown[]): void => {
    this.engine.call(() => {
      const emitter = this.callable.get("RCTDeviceEventEmitter")?.() as Emitter | undefined;
      emitter?.emit(event, ...payload);
    });
  };

  work = async <T>(work: () => Promise<T>): Promise<T> => {
    this.working += 1;
    try {
      return await work();
    } finally {
      this.working -= 1;
    }
  };

  /** Whether nothing goes on: no request, no animation, no short delay, no view to place. */
  get isAtRest(): boolean {
    return this.working === 0 && !this.screen.isMoving && !this.engine.expectsTimer;
  }

  close(): void {
    this.engine.close();
  }
}

/** An error of the bundle's realm is no `Error` of this one. */
const textOfError = (error: unknown) => String((error as Error | undefined)?.stack ?? error);
