import type { Engine } from "./engine";

export type Props = Record<string, unknown>;

/** A shadow node of Fabric. React never changes one: it makes new ones that share the old children. */
export type ViewNode = {
  tag: number;
  type: string;
  props: Props;
  /** What it had before React last changed them. */
  propsBefore?: Props;
  /** React's own record of the view, which events name. */
  handle: { pendingProps?: { style?: unknown } } | null;
  children: ViewNode[];
};

type FireEvent = (handle: unknown, type: string, payload: object) => void;
type Command = (node: ViewNode, name: string, args: unknown[]) => void;

const DISCRETE = 1;

/** The side of Fabric that a phone implements natively: React hands it a tree, it hands React events. */
export class ViewTree {
  /** The views of each window of the app, by its root's tag. An ended window has none. */
  private readonly windows = new Map<number, readonly ViewNode[]>();
  /** Called for each view that React makes. */
  onCreate: (node: ViewNode) => void = () => {};
  onCommit: () => void = () => {};
  onCommand: Command = () => {};
  /** Called for what the user does to a view, before React hears of it. */
  onUserEvent: (node: ViewNode, type: string) => void = () => {};
  /** The tag of the view that the app last took a screen reader to. */
  readerAt?: number;
  private byTag = new Map<number, ViewNode>();
  private parents = new Map<number, ViewNode>();
  private fireEvent: FireEvent = () => {};
  private priority = 0;

  constructor(private readonly engine: Engine) {
    const clone = (node: ViewNode, changed: Props, children: ViewNode[]) => {
      const props = { ...node.props, ...changed };
      // React takes a prop away by null.
      for (const name in props) if (props[name] === null) delete props[name];
      return { ...node, props, propsBefore: node.props, children };
    };
    engine.globals.nativeFabricUIManager = {
      createNode: (
        tag: number,
        type: string,
        _root: number,
        props: Props | null,
        handle: ViewNode["handle"],
      ) => {
        const node: ViewNode = { tag, type, props: props ?? {}, handle, children: [] };
        this.onCreate(node);
        return node;
      },
      // New children follow by `appendChild`.
      cloneNodeWithNewChildren: (node: ViewNode) => ({ ...node, children: [] }),
      cloneNodeWithNewProps: (node: ViewNode, changed: Props) =>
        clone(node, changed, node.children),
      cloneNodeWithNewChildrenAndProps: (node: ViewNode, changed: Props) =>
        clone(node, changed, []),
      createChildSet: () => [],
      appendChild(parent: ViewNode, child: ViewNode) {
        parent.children.push(child);
        return parent;
      },
      appendChildToSet: (set: ViewNode[], child: ViewNode) => set.push(child),
      completeRoot: (root: number, set: ViewNode[]) => {
        this.windows.set(root, set);
        this.commit();
      },
      registerEventHandler: (fire: FireEvent) => {
        this.fireEvent = fire;
      },
      unstable_DefaultEventPriority: 0,
      unstable_DiscreteEventPriority: DISCRETE,
      unstable_ContinuousEventPriority: 2,
      unstable_IdleEventPriority: 3,
      unstable_getCurrentEventPriority: () => this.priority,
      dispatchCommand: (node: ViewNode, name: string, args: unknown[]) =>
        this.onCommand(node, name, args),
      findShadowNodeByTag_DEPRECATED: (tag: number) => this.byTag.get(tag),
      setIsJSResponder() {},
      sendAccessibilityEvent: (node: ViewNode, type: string) => {
        if (type === "focus") this.readerAt = node.tag;
      },
      configureNextLayoutAnimation() {},
      setNativeProps() {},
    };
  }

  get roots(): readonly ViewNode[] {
    return [...this.windows.values()].flat();
  }

  /** The node as it stands now, or none if its view is gone. */
  current = (node: ViewNode): ViewNode | undefined => this.byTag.get(node.tag);

  all = (): ViewNode[] => [...this.byTag.values()];

  parent = (node: ViewNode): ViewNode | undefined => this.parents.get(node.tag);

  /** Tells React of something that the system noticed. */
  fire(node: ViewNode, type: string, payload: object = {}): void {
    this.engine.call(() => this.fireEvent(node.handle, type, { target: node.tag, ...payload }));
  }

  /** Tells React of something that the user did, which it handles before anything else. */
  fireByUser(node: ViewNode, type: string, payload: object = {}): void {
    this.onUserEvent(node, type);
    this.priority = DISCRETE;
    this.fire(node, type, payload);
    this.priority = 0;
  }

  private commit(): void {
    this.byTag = new Map();
    this.parents = new Map();
    const add = (nodes: readonly ViewNode[], parent?: ViewNode) => {
      for (const node of nodes) {
        this.byTag.set(node.tag, node);
        if (parent) this.parents.set(node.tag, parent);
        add(node.children, node);
      }
    };
    add(this.roots);
    this.onCommit();
  }
}

/** All that a text shows, with the texts inside it. */
export function textOf(node: ViewNode): string {
  if (node.type === "RCTRawText") return String(node.props.text);
  return node.children.map(textOf).join("");
}
