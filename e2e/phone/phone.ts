import { readFileSync } from "node:fs";
import { join } from "node:path";
import { Script } from "node:vm";
import { loadYoga, type Yoga } from "yoga-layout/load";
import { App } from "./app";
import { Device, type System } from "./device";
import { isField } from "./layout";
import { metricsOf } from "./reactNative/system";
import { textOf, type ViewNode } from "./viewTree";

/** Where `npm test` puts the phones' bundles. */
const DIST = process.env.PHONE_DIST ?? "dist-phone";
const PATIENCE_MS = 60_000;
const LOOK_AGAIN_MS = 10;
/** No hand goes on faster after a press. */
const HAND_MS = 60;

type Metadata = { fileMetadata: Record<System, { bundle: string }> };
type Wanted = string | RegExp;

const bundles = new Map<System, Script>();

/** Compiled once for each process. */
function bundleFor(system: System): Script {
  const known = bundles.get(system);
  if (known) return known;
  const { fileMetadata } = JSON.parse(
    readFileSync(join(DIST, "metadata.json"), "utf8"),
  ) as Metadata;
  const code = readFileSync(join(DIST, fileMetadata[system].bundle), "utf8");
  const script = new Script(code, { filename: `${system}.js` });
  bundles.set(system, script);
  return script;
}

/** A phone and the hand that holds it. */
export class Phone {
  readonly device: Device;
  /** What would go wrong on a real one. */
  readonly faults = new Set<string>();
  private running?: App;
  /** Android's sheets that were dragged away. It never shows them again. */
  private readonly draggedAway = new Set<number>();

  private constructor(
    system: System,
    service: string,
    private readonly yoga: Yoga,
  ) {
    this.device = new Device(system, service);
    this.device.follow = (link) => {
      this.follow(link);
      this.comeBack();
    };
  }

  static async create(system: System, service: string): Promise<Phone> {
    return new Phone(system, service, await loadYoga());
  }

  get app(): App {
    if (!this.running) throw new Error("The app hasn’t been started");
    return this.running;
  }

  /** Starts the app, ending it first if it runs. What it has stored is still there. */
  start(): void {
    this.running?.close();
    this.draggedAway.clear();
    this.running = new App(this.device, this.yoga, bundleFor(this.device.system), (text) =>
      this.faults.add(text),
    );
  }

  /** Ends the app, as the system may at any time while it is behind. */
  close(): void {
    this.running?.close();
    this.running = undefined;
  }

  /** What a module of the running app exports, by its path in the repository. */
  exportsOf<T>(path: string): T {
    const modules = this.app.engine.globals.__r.getModules().values();
    for (const { verboseName, publicModule } of modules) {
      if (verboseName === path) return publicModule.exports as T;
    }
    throw new Error(`The app has loaded no ${path}`);
  }

  /** Waits for a condition. */
  async until<T>(look: () => T | undefined | false, what: string): Promise<T> {
    const deadline = Date.now() + PATIENCE_MS;
    while (Date.now() < deadline) {
      const found = look();
      if (found) return found;
      if (this.faults.size > 0)
        throw new Error(`Waited for ${what}, but a phone would have failed`);
      await new Promise((resolve) => setTimeout(resolve, LOOK_AGAIN_MS));
    }
    throw new Error(`Never came: ${what}. On the screen: ${this.texts().join(" | ")}`);
  }

  async atRest(): Promise<boolean> {
    // React renders what has just happened in a microtask.
    await new Promise(setImmediate);
    return this.until(() => this.app.isAtRest, "rest");
  }

  /** What somebody can see and touch: of each stack only the uppermost screen. */
  shown(): ViewNode[] {
    let views: ViewNode[] = [];
    const add = (node: ViewNode) => {
      if (node.props.display === "none" || node.props.visible === false) return;
      if (this.draggedAway.has(node.tag)) return;
      // A modal covers all that came before it.
      if (node.type === "RCTModalHostView") views = [];
      views.push(node);
      const children = node.type === "RNSScreenStack" ? node.children.slice(-1) : node.children;
      children.toSorted(byHeight).forEach(add);
    };
    this.running?.screen.tree.roots.forEach(add);
    return views;
  }

  /** How the clock and its like are drawn: "light-content" or "dark-content". */
  get statusBar(): string {
    if (this.device.system === "android") return this.device.statusBar;
    const style = this.shown().findLast(({ props }) => props.statusBarStyle)?.props.statusBarStyle;
    return `${style}-content`;
  }

  /** The view with this name or text; the uppermost, where there are several. */
  find(wanted: Wanted): ViewNode | undefined {
    return this.shown().findLast((node) => hasName(node, wanted));
  }

  see(wanted: Wanted): Promise<ViewNode> {
    return this.until(() => this.find(wanted), String(wanted));
  }

  /** Waits as long as the touch would go past it to what lies beneath. */
  async tap(wanted: Wanted): Promise<void> {
    const isReady = (node?: ViewNode) =>
      node && !this.isDisabled(node) && this.takesTouches(node) && node;
    const node = await this.until(() => isReady(this.find(wanted)), `${wanted}, to be pressed`);
    const { isOpen } = this.app.screen.keyboard;
    this.press(node);
    // The app may wait for what the keyboard corrects.
    if (isOpen) await new Promise((resolve) => setTimeout(resolve, HAND_MS));
  }

  /** Touches what stands at this point of the window now, whatever that is. */
  tapAt(x: number, y: number): void {
    const control = this.controlAt(x, y);
    if (control) this.press(control);
  }

  /** Touches the middle of a view, which something else may cover. */
  pressMiddle(node: ViewNode): void {
    const { x, y, width, height } = this.app.screen.frameOf(node);
    this.press(this.controlAt(x + width / 2, y + height / 2) ?? node);
  }

  private controlAt = (x: number, y: number) =>
    this.viewAt(x, y, ({ props }) => props.accessible === true);

  /** The uppermost view that a touch at this point of the window gets to. */
  private viewAt(
    x: number,
    y: number,
    fits = (_node: ViewNode): boolean => true,
  ): ViewNode | undefined {
    const isThere = (node: ViewNode) => {
      const frame = this.app.screen.frameOf(node);
      const [right, down] = [x - frame.x, y - frame.y];
      return right >= 0 && right < frame.width && down >= 0 && down < frame.height;
    };
    return this.shown().findLast(
      (node) =>
        fits(node) &&
        node.props.pointerEvents !== "box-none" &&
        this.takesTouches(node) &&
        isThere(node),
    );
  }

  press(node: ViewNode): void {
    const { type, props } = node;
    if (type === "AndroidSwitch" || type === "RCTSwitch") {
      const value = !(type === "RCTSwitch" ? props.value : props.on);
      this.app.screen.tree.fireByUser(node, "topChange", { value });
      return;
    }
    this.touch(node, "topTouchStart");
    this.app.screen.keyboard.pressedElsewhere();
    this.touch(node, "topTouchEnd");
  }

  /** Presses so slowly that something happens under the finger. */
  async pressDuring(node: ViewNode, happening: () => Promise<void>): Promise<void> {
    this.touch(node, "topTouchStart");
    // No finger stands quite still.
    this.touch(node, "topTouchMove", { x: 0, y: 1 });
    await happening();
    this.touch(node, "topTouchEnd");
  }

  /** Types into the field with this name or placeholder, over what stands there. */
  async write(field: Wanted, text: string): Promise<void> {
    await this.type(await this.field(field), text);
  }

  /** Takes “Paste” from the field's menu. */
  async paste(field: Wanted): Promise<void> {
    const node = await this.field(field);
    // Without a caret it has no place for a menu.
    if (node.props.contextMenuHidden || node.props.caretHidden) {
      throw new Error(`Nothing can be pasted into ${field}`);
    }
    this.app.screen.keyboard.type(node, this.device.clipboard);
  }

  private field(wanted: Wanted): Promise<ViewNode> {
    const find = () => this.shown().findLast((node) => isField(node) && hasName(node, wanted));
    return this.until(find, `the field ${wanted}`);
  }

  async type(node: ViewNode, text: string): Promise<void> {
    const { keyboard, tree } = this.app.screen;
    keyboard.type(node, text);
    await this.until(() => tree.current(node)?.props.text === text, `“${text}” in the field`);
  }

  async signIn(): Promise<void> {
    await this.tap(/^Continue with/);
    await this.see("Menu");
  }

  /** Accepts what admin access means, before the first task on the cloud computer. */
  async acceptRisks(): Promise<void> {
    await this.see("I understand, start");
    // Ignores presses for a moment, since it comes up where Start was pressed.
    await this.until(() => {
      const accept = this.find("I understand, start");
      if (accept && !this.isDisabled(accept)) this.press(accept);
      return accept === undefined;
    }, "the end of the page about risks");
  }

  /** Follows a link to one of the app's pages. */
  open(path: string): void {
    this.follow(`corvane://${path}`);
  }

  /** A link that has to open the window, or to start the app, comes with that and not as an event. */
  private follow(link: string): void {
    const { device, running } = this;
    if (running?.hasWindow) running.emit("url", { url: link });
    else if (running) this.openWindow(link);
    else {
      device.startLink = link;
      this.start();
      device.startLink = null;
    }
  }

  /** Gives all letters another size in an iPhone's settings. Android would make the app's window anew. */
  enlarge(fontScale: number): void {
    this.device.fontScale = fontScale;
    const metrics = metricsOf(this.device);
    this.app.emit("didUpdateDimensions", { window: metrics, screen: metrics });
  }

  /** Goes to the home screen, or to another app. */
  leave(): void {
    const { device, app } = this;
    app.isBehind = true;
    app.engine.rest(device.system === "android");
    const states = device.system === "ios" ? ["inactive", "background"] : ["background"];
    for (const state of states) app.emit("appStateDidChange", { app_state: state });
    app.screen.keyboard.leftAlone();
  }

  /**
   * Puts the phone into a pocket for so long, which takes no time here. Whoever takes it out then comes back,
   * or presses a notification.
   */
  async sleep(ms: number): Promise<void> {
    this.leave();
    await this.atRest();
    // Android's timers go by a clock that stands still meanwhile.
    this.app.engine.slept(ms, this.device.system === "ios");
  }

  comeBack(): void {
    this.app.isBehind = false;
    this.app.engine.rest(false);
    this.app.emit("appStateDidChange", { app_state: "active" });
  }

  /** Android ends the app's window, as after Back on its first screen. The app's process goes on. */
  endWindow(): void {
    this.leave();
    this.app.closeWindow();
  }

  /** Opens the app after that, by its icon or by a link. */
  openWindow(link?: string): void {
    this.draggedAway.clear();
    this.app.openWindow(link);
    this.comeBack();
  }

  /** Comes back by a notification about this session; `notice` is the service's record of it, if there is one. */
  pressNotification(sessionId: string, notice?: object): void {
    this.device.notifications.press(notificationOf(sessionId, notice));
    // The app hears of the press first, and has done what it can at once.
    setImmediate(() => this.comeBack());
  }

  /** Presses a button of the system's own dialog. */
  async answer(label: string): Promise<void> {
    const press = await this.until(() => this.device.question?.get(label), `a question: ${label}`);
    this.device.question = undefined;
    press();
    // No hand is so fast that it goes on before the app has taken the answer in.
    await new Promise((resolve) => setImmediate(resolve));
  }

  /** Android's back button, or the one in the iPhone's header. */
  back(): void {
    const { screen, emit } = this.app;
    if (this.device.system === "android") {
      const modal = this.shown().findLast(({ type }) => type === "RCTModalHostView");
      if (modal) screen.tree.fireByUser(modal, "topRequestClose");
      else emit("hardwareBackPress", { timeStamp: performance.now() });
      return;
    }
    const top = this.topScreen();
    if (top) this.dismiss(top);
  }

  /** Draws a sheet down until it is out of sight. A page that fills the window stays. */
  dragAway(): void {
    const sheet = this.topScreen();
    if (!sheet) throw new Error("No sheet is open");
    if (sheet.props.stackPresentation === "fullScreenModal") return;
    if (this.device.system === "android") {
      this.draggedAway.add(sheet.tag);
      const detent = { index: -1, isStable: true };
      this.app.screen.tree.fireByUser(sheet, "topSheetDetentChanged", detent);
    }
    this.dismiss(sheet);
  }

  private topScreen(): ViewNode | undefined {
    // The first screen of a stack inside a screen goes with that one.
    const stacks = this.shown().filter(({ type }) => type === "RNSScreenStack");
    return stacks.findLast(({ children }) => children.length > 1)?.children.at(-1);
  }

  /** Only an iPhone lets the app keep a screen that its user wants to put away. */
  private dismiss(screen: ViewNode): void {
    const isKept = this.device.system === "ios" && screen.props.preventNativeDismiss;
    const event = isKept ? "topNativeDismissCancelled" : "topDismissed";
    this.app.screen.tree.fireByUser(screen, event, { dismissCount: 1 });
  }

  isDisabled(node: ViewNode): boolean {
    return this.upwards(node).some(({ props }) => {
      const state = props.accessibilityState as { disabled?: boolean } | undefined;
      return state?.disabled;
    });
  }

  /** Whether a touch gets to the view, or to the control that it is a part of. */
  takesTouches(node: ViewNode): boolean {
    const isControl = ({ type, props }: ViewNode) =>
      props.accessible === true && type !== "RCTText";
    const control = this.upwards(node).find(isControl) ?? node;
    return this.upwards(control).every(({ props }) => props.pointerEvents !== "none");
  }

  /** The view and all those around it, from the inside out. */
  private upwards(node: ViewNode): ViewNode[] {
    const above = this.app.screen.tree.parent(node);
    return above ? [node, ...this.upwards(above)] : [node];
  }

  private texts(): string[] {
    return this.shown().flatMap(namesOf);
  }

  /** Moves a finger that was put on the middle of a view. */
  drag(node: ViewNode, by: { x: number; y: number }): void {
    if (by.x > Math.abs(by.y) && this.goesBackByDrag) {
      this.back();
      return;
    }
    this.touch(node, "topTouchStart");
    this.touch(node, "topTouchMove", by);
    this.touch(node, "topTouchEnd", by);
  }

  /** Since iOS 26 a finger that moves to the right leads back, wherever it begins, unless the page says no. */
  private get goesBackByDrag(): boolean {
    const { stackPresentation, fullScreenSwipeEnabled } = this.topScreen()?.props ?? {};
    const isPage = this.device.system === "ios" && stackPresentation === "push";
    return isPage && fullScreenSwipeEnabled !== "false";
  }

  private touch(
    node: ViewNode,
    type: "topTouchStart" | "topTouchMove" | "topTouchEnd",
    by = { x: 0, y: 0 },
  ): void {
    const { screen } = this.app;
    const { x, y, width, height } = screen.frameOf(node);
    const [pageX, pageY] = [x + width / 2 + by.x, y + height / 2 + by.y];
    // Once the finger moves, Android counts from whatever lies under it.
    const countsAnew = this.device.system === "android" && type !== "topTouchStart";
    const from = screen.frameOf((countsAnew && this.viewAt(pageX, pageY)) || node);
    const touch = {
      identifier: 0,
      target: node.tag,
      pageX,
      pageY,
      locationX: pageX - from.x,
      locationY: pageY - from.y,
      timestamp: performance.now(),
    };
    const touches = type === "topTouchEnd" ? [] : [touch];
    const payload = { ...touch, touches, changedTouches: [touch] };
    this.app.screen.tree.fireByUser(node, type, payload);
  }
}

/** What the system tells of a notification that was pressed. */
export function notificationOf(sessionId: string, notice: object = {}) {
  const trigger = { type: "push", payload: { wb: { ref: `session:${sessionId}`, ...notice } } };
  const content = { title: "Corvane" };
  return { notification: { request: { identifier: sessionId, content, trigger } } };
}

/** The uppermost comes last. */
const byHeight = (a: ViewNode, b: ViewNode) =>
  Number(a.props.zIndex ?? 0) - Number(b.props.zIndex ?? 0);

const fits = (text: string, wanted: Wanted) =>
  typeof wanted === "string" ? text === wanted : wanted.test(text);

const hasName = (node: ViewNode, wanted: Wanted) =>
  namesOf(node).some((name) => fits(name, wanted));

function namesOf(node: ViewNode): string[] {
  const { accessibilityLabel, placeholder } = node.props;
  const text = node.type === "RCTText" ? textOf(node) : undefined;
  return [accessibilityLabel, placeholder, text].filter((name) => typeof name === "string");
}
