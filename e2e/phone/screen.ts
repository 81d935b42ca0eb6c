import type { Device } from "./device";
import type { Engine } from "./engine";
import { FocusScroll } from "./focusScroll";
import { KeptRows, type Scrolling } from "./keptRows";
import { Keyboard } from "./keyboard";
import { type Frame, INSETS, type Layout, modalHeight } from "./layout";
import { drawnSize } from "./reactNative/pictures";
import { type ViewNode, ViewTree } from "./viewTree";

const NOWHERE: Frame = { x: 0, y: 0, width: 0, height: 0 };

/** As an inverted list is, and again each row in it. */
export const isUpsideDown = ({ props }: ViewNode) =>
  /"scaleY?":-1\b/.test(JSON.stringify(props.transform ?? ""));

/** The views as they stand on the screen: places them after each commit, and tells React where. */
export class Screen {
  readonly tree: ViewTree;
  readonly keyboard: Keyboard;
  /** Called when all views stand where they belong. */
  onPlaced: () => void = () => {};
  /** Tags of the modals that an iPhone has taken away. */
  private readonly dismissed = new Set<number>();
  private readonly scrolled = new Map<number, number>();
  /** When the app last heard that a list was scrolled. */
  private readonly told = new Map<number, number>();
  private readonly keptRows: KeptRows;
  /** Only Android's. */
  private readonly focusScroll?: FocusScroll;
  private isStale = false;

  constructor(
    private readonly device: Device,
    engine: Engine,
    private readonly layout: Layout,
    emit: (event: string, payload: object) => void,
  ) {
    this.tree = new ViewTree(engine);
    this.keyboard = new Keyboard(device, this.tree, engine, emit);
    const scrolling: Scrolling = {
      frameOf: (node) => layout.frameOf(node),
      offsetOf: this.offsetOf,
      within: (list, to) => this.within(list, to),
      scroll: (list, to, isFree) => this.scroll(list, to, isFree),
    };
    this.keptRows = new KeptRows(device.system, this.tree, scrolling);
    if (device.system === "android") {
      this.focusScroll = new FocusScroll(this.tree, engine, scrolling);
      this.tree.onUserEvent = (node, type) => this.focusScroll?.happened(node, type);
    }
    this.tree.onCommit = () => {
      if (!this.isStale) setImmediate(() => engine.call(() => this.place()));
      this.isStale = true;
    };
    this.tree.onCommand = (node, name, args) => this.obey(node, name, args);
  }

  /** Whether views still have to be placed. */
  get isMoving(): boolean {
    return this.isStale;
  }

  /** In the window, with what is scrolled taken off. */
  frameOf(node: ViewNode): Frame {
    const own = this.layout.frameOf(node);
    if (!own) return NOWHERE;
    let { x, y } = own;
    for (let above = this.tree.parent(node); above; above = this.tree.parent(above)) {
      const frame = this.layout.frameOf(above) ?? NOWHERE;
      y -= this.offsetOf(above);
      if (isUpsideDown(above)) y = frame.height - y - own.height;
      x += frame.x;
      y += frame.y;
    }
    return { ...own, x, y };
  }

  /** Where somebody sees it, which is not what an iPhone tells React of a view in a sheet. */
  placeOf(node: ViewNode): Frame {
    const frame = this.frameOf(node);
    const { system, window } = this.device;
    if (system !== "ios") return frame;
    for (let above: ViewNode | undefined = node; above; above = this.tree.parent(above)) {
      if (above.type === "RCTModalHostView") return frame;
      const height = modalHeight(above, window.height);
      if (height !== undefined) return { ...frame, y: frame.y + window.height - height };
    }
    return frame;
  }

  sizeOf = (node: ViewNode): Frame => this.layout.frameOf(node) ?? NOWHERE;

  needsOf = (text: ViewNode) => this.layout.needsOf(text);

  /** How far a list is scrolled. */
  offsetOf = ({ tag }: ViewNode): number => this.scrolled.get(tag) ?? 0;

  /** No further than its content reaches. */
  private within(list: ViewNode, to: number): number {
    const [content = list] = list.children.slice(-1);
    return Math.max(0, Math.min(to, this.sizeOf(content).height - this.sizeOf(list).height));
  }

  /** Ends where its content does, unless it `isFree`. */
  scroll(list: ViewNode, to: number, isFree = false): void {
    const node = this.tree.current(list);
    const content = node?.children.at(-1);
    const window = node && this.layout.frameOf(node);
    const whole = content && this.layout.frameOf(content);
    if (!node || !window || !whole) return;
    const y = isFree ? to : this.within(node, to);
    if (this.offsetOf(node) === y) return;
    this.scrolled.set(node.tag, y);
    if (this.device.system === "android" && this.isTooSoon(node)) return;
    this.tree.fire(node, "topScroll", {
      contentOffset: { x: 0, y },
      contentSize: { width: whole.width, height: whole.height },
      layoutMeasurement: { width: window.width, height: window.height },
      contentInset: { top: 0, right: 0, bottom: 0, left: 0 },
      velocity: { x: 0, y: 0 },
      zoomScale: 1,
      // Only Android says that a press meanwhile is still a press.
      responderIgnoreScroll: this.device.system === "android",
    });
  }

  /** Android never tells of a scroll so soon after another one, not even of the last. */
  private isTooSoon({ tag, props }: ViewNode): boolean {
    const now = performance.now();
    const since = now - (this.told.get(tag) ?? Number.NEGATIVE_INFINITY);
    if (Number(props.scrollEventThrottle) >= Math.max(17, since)) return true;
    this.told.set(tag, now);
    return false;
  }

  private place(): void {
    this.isStale = false;
    this.keptRows.choose();
    const changed = this.layout.update(this.tree.roots);
    for (const { node, isNew } of changed) {
      if (node.props.onLayout) {
        this.tree.fire(node, "topLayout", { layout: this.layout.frameOf(node) });
      }
      if (isNew) this.announce(node);
    }
    this.keptRows.keep(new Set(changed.map(({ node }) => node)));
    this.focusScroll?.placed();
    this.dismissModals();
    this.keyboard.follow();
    if (!this.isStale) this.onPlaced();
  }

  /** What some native views say once they are there. */
  private announce(node: ViewNode): void {
    if (node.type === "RNCSafeAreaProvider") {
      this.tree.fire(node, "topInsetsChange", {
        insets: INSETS,
        frame: { x: 0, y: 0, ...this.device.window },
      });
    } else if (/^RNS(Modal)?Screen$/.test(node.type)) {
      this.tree.fire(node, "topWillAppear");
      this.tree.fire(node, "topAppear");
    } else if (node.type === "RCTModalHostView") {
      this.tree.fire(node, "topShow");
    } else if (node.type === "RCTImageView") {
      this.tree.fire(node, "topLoad", { source: drawnSize(this.device, node.props) });
    } else if (node.props.autoFocus) {
      this.keyboard.focus(node);
    }
  }

  /** An iPhone takes a modal away by itself, and React keeps its views until it hears so. */
  private dismissModals(): void {
    if (this.device.system !== "ios") return;
    for (const node of this.tree.all()) {
      if (node.type !== "RCTModalHostView") continue;
      if (node.props.visible !== false) this.dismissed.delete(node.tag);
      else if (!this.dismissed.has(node.tag)) {
        this.dismissed.add(node.tag);
        this.tree.fire(node, "topDismiss");
      }
    }
  }

  private obey(node: ViewNode, name: string, args: unknown[]): void {
    const later = (work: () => void) => setImmediate(work);
    if (name.startsWith("scrollTo")) later(() => this.focusScroll?.end(node));
    if (name === "scrollTo") later(() => this.scroll(node, Number(args[1])));
    if (name === "scrollToEnd") later(() => this.scroll(node, Number.POSITIVE_INFINITY));
    if (name === "focus") later(() => this.keyboard.focus(node));
    if (name === "blur") later(() => this.keyboard.blur(node));
  }
}
