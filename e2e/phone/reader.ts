import type { System } from "./device";
import { type NativeView, nativeViews } from "./nativeViews";
import type { Phone } from "./phone";
import { type Props, textOf, type ViewNode } from "./viewTree";

const STATES = ["selected", "checked", "disabled", "expanded", "busy"] as const;

/** Where a screen reader stops, and what it says there. */
export type Stop = {
  node: ViewNode;
  name: string;
  /** By the names that ARIA has for roles; a mere text has "text". */
  role?: string;
  /** What a field holds or a slider is set to. */
  value?: string;
  /** What else can be done here than press, by the names that the reader offers. */
  actions: readonly string[];
} & { [state in (typeof STATES)[number]]?: boolean | "mixed" };

type Wanted = string | RegExp;

/** Somebody who uses the phone by ear: TalkBack on Android, VoiceOver on an iPhone. */
export class Reader {
  constructor(private readonly phone: Phone) {}

  /** All that can be reached now, in the order in which React Native holds the views. */
  stops(): Stop[] {
    return stopsIn(nativeViews(this.phone.app.screen.tree.roots), this.phone.device.system);
  }

  /** Whether the app keeps readers away from a view that is on the screen. */
  isKeptFrom(node: ViewNode): boolean {
    const above = this.phone.app.screen.tree.parent(node);
    return isHidden(node, this.phone.device.system) || (above ? this.isKeptFrom(above) : false);
  }

  /** Where the app has taken it, if it can stop there. */
  get place(): Stop | undefined {
    const { readerAt } = this.phone.app.screen.tree;
    return this.stops().find(({ node }) => node.tag === readerAt);
  }

  find(role: string, name: Wanted): Stop | undefined {
    return this.stops().find(
      (stop) =>
        stop.role === role &&
        (typeof name === "string" ? stop.name === name : name.test(stop.name)),
    );
  }

  hear(role: string, name: Wanted): Promise<Stop> {
    return this.phone.until(() => this.find(role, name), `${role} “${name}”`);
  }

  async press(role: string, name: Wanted): Promise<void> {
    const { phone } = this;
    const isReady = (stop?: Stop) =>
      stop &&
      !stop.disabled &&
      (this.pressOf(stop) !== undefined || phone.takesTouches(stop.node)) &&
      stop;
    const stop = await phone.until(
      () => isReady(this.find(role, name)),
      `${role} “${name}”, to be pressed`,
    );
    const event = this.pressOf(stop);
    if (event) phone.app.screen.tree.fireByUser(stop.node, event);
    else phone.pressMiddle(stop.node);
  }

  /** What a reader sends to a control that listens to it. It touches the middle of any other. */
  private pressOf({ node: { props } }: Stop): string | undefined {
    if (this.phone.device.system === "ios") {
      return props.onAccessibilityTap ? "topAccessibilityTap" : undefined;
    }
    return props.onClick ? "topClick" : undefined;
  }

  /** Types into a field, over what stands there. */
  async write(field: Wanted, text: string): Promise<void> {
    const { node } = await this.hear("textbox", field);
    await this.phone.type(node, text);
  }

  /** Chooses one of the actions that a stop offers. */
  async act(role: string, name: Wanted, action: string): Promise<void> {
    const { node } = await this.hear(role, name);
    const offered = actionsOf(node.props).find(({ label, name }) => (label ?? name) === action);
    if (!offered) throw new Error(`“${name}” has no action “${action}”`);
    const payload = { actionName: offered.name };
    this.phone.app.screen.tree.fireByUser(node, "topAccessibilityAction", payload);
  }
}

/** A stop as it is heard. */
export function wordsOf(stop: Stop): string {
  const states = STATES.filter((state) => stop[state] !== undefined).map(
    (state) => `${state}: ${stop[state]}`,
  );
  return [stop.name, stop.role, ...states, stop.value].filter(Boolean).join(", ");
}

/** On an iPhone nothing within a stop can be reached; on Android, what can be pressed there. */
function stopsIn(views: readonly NativeView[], system: System): Stop[] {
  const stops: Stop[] = [];
  let modal: NativeView | undefined;
  const visit = (view: NativeView, within: boolean) => {
    const { node } = view;
    if (isHidden(node, system)) return;
    if (node.type === "RCTModalHostView") {
      modal = view;
      return;
    }
    const isStop = takesFocus(node) || (!within && speaks(node, system));
    const stop = isStop && stopAt(view, system);
    if (stop && (stop.name || stop.role !== "text")) stops.push(stop);
    if (node.type === "RCTText") {
      for (const link of linksIn(node)) stops.push(stopAt({ node: link, children: [] }, system));
    } else if (system === "android" || !isStop) {
      for (const child of reachable(view, system)) visit(child, within || takesFocus(node));
    }
  };
  for (const view of views) visit(view, false);
  // It is a window of its own, in front of all else.
  return modal ? stopsIn(modal.children, system) : stops;
}

/** Of each stack only the uppermost screen. */
function reachable({ node, children }: NativeView, system: System): readonly NativeView[] {
  if (node.type === "RNSScreenStack") return children.slice(-1);
  const modal = children.findLast((child) => child.node.props.accessibilityViewIsModal);
  return modal && system === "ios" ? [modal] : children;
}

function isHidden({ props }: ViewNode, system: System): boolean {
  if (props.display === "none" || props.visible === false) return true;
  return system === "ios"
    ? props.accessibilityElementsHidden === true
    : props.importantForAccessibility === "no-hide-descendants";
}

/** Views that are controls by themselves. */
const CONTROLS: Record<string, string> = {
  AndroidSwitch: "switch",
  RCTSwitch: "switch",
  AndroidTextInput: "textbox",
  RCTSinglelineTextInputView: "textbox",
  RCTMultilineTextInputView: "textbox",
  AndroidProgressBar: "progressbar",
  RCTActivityIndicatorView: "progressbar",
};

const takesFocus = ({ type, props }: ViewNode) =>
  props.accessible === true || (type in CONTROLS && type !== "AndroidProgressBar");

/** What a reader stops at if it isn't part of another stop. Only Android counts whatever has a label. */
const speaks = ({ type, props }: ViewNode, system: System) =>
  type === "RCTText" ||
  type === "AndroidProgressBar" ||
  (system === "android" && Boolean(props.accessibilityLabel));

const linksIn = (text: ViewNode): ViewNode[] =>
  text.children.flatMap((child) =>
    child.props.accessibilityRole === "link" ? [child] : linksIn(child),
  );

function stopAt(view: NativeView, system: System): Stop {
  const { node } = view;
  const { props } = node;
  const state = (props.accessibilityState ?? {}) as Props;
  const on = node.type === "AndroidSwitch" ? props.on : props.value;
  const role = roleOf(node, system);
  return {
    node,
    name: nameOf(view, system),
    role,
    value: role === "textbox" ? String(props.text ?? "") : valueText(props, system),
    actions: actionsOf(props).map(({ label, name }) => label ?? name),
    ...Object.fromEntries(
      STATES.flatMap((name) => (isHeard(name, state[name], system) ? [[name, state[name]]] : [])),
    ),
    ...(CONTROLS[node.type] === "switch" && { checked: on === true }),
  };
}

/** An iPhone says what is expanded, but not what is collapsed. */
const isHeard = (state: string, value: unknown, system: System) =>
  value != null && !(state === "expanded" && value === false && system === "ios");

const actionsOf = ({ accessibilityActions }: Props) =>
  (accessibilityActions ?? []) as { name: string; label?: string }[];

/** React Native's own names for some roles. */
const ARIA_ROLES: Record<string, string> = {
  adjustable: "slider",
  header: "heading",
  image: "img",
  imagebutton: "button",
  search: "searchbox",
};

function roleOf({ type, props }: ViewNode, system: System): string | undefined {
  const role = props.role ?? props.accessibilityRole;
  // An iPhone knows it by the name of React Native alone.
  if (role === "slider" && system === "ios") return undefined;
  if (typeof role === "string") return ARIA_ROLES[role] ?? role;
  return CONTROLS[type] ?? (type === "RCTText" ? "text" : undefined);
}

function valueText({ accessibilityValue }: Props, system: System): string | undefined {
  const { text, min, max, now } = (accessibilityValue ?? {}) as Record<string, number | undefined>;
  if (text !== undefined) return String(text);
  if (min === undefined || max === undefined || now === undefined) return undefined;
  const share = system === "ios" ? now / (max - min) : (now - min) / (max - min);
  return `${Math.round(100 * share)}%`;
}

/** Its label, or else what can be read in it. */
function nameOf(view: NativeView, system: System): string {
  const { node, children } = view;
  const { accessibilityLabel, placeholder } = node.props;
  if (accessibilityLabel) return String(accessibilityLabel);
  if (node.type === "RCTText" || node.type === "RCTVirtualText") return textOf(node);
  if (CONTROLS[node.type]) return String(placeholder ?? "");
  return children
    .filter(
      (child) => !isHidden(child.node, system) && !(system === "android" && takesFocus(child.node)),
    )
    .map((child) => nameOf(child, system))
    .filter(Boolean)
    .join(", ");
}
