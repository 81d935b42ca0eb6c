import type { System } from "./device";
import { nativeViews } from "./nativeViews";
import type { Phone } from "./phone";
import { Reader, wordsOf } from "./reader";
import type { Screen } from "./screen";
import { type Props, textOf, type ViewNode } from "./viewTree";

/** Some fonts that each system has. The system puts its usual one in the place of any other. */
const FONTS: Record<System, ReadonlySet<unknown>> = {
  android: new Set(["sans-serif", "sans-serif-medium", "serif", "monospace"]),
  ios: new Set(["System", "Georgia", "Menlo"]),
};

/** What a phone would leave out of a view without saying so. */
export function* lossesOf(node: ViewNode, system: System): Generator<string> {
  const asked = flat(node.handle?.pendingProps?.style);
  for (const [name, value] of Object.entries(asked)) {
    if (value !== undefined && !(name in node.props)) {
      yield `${system} knows no style ${name} for ${node.type}: ${JSON.stringify(value)}`;
    }
  }
  for (const [name, value] of Object.entries(node.handle?.pendingProps ?? {})) {
    if (!name.startsWith("aria-") || ONLY_IN_BROWSERS.has(name)) continue;
    if (value !== undefined && !(name in node.props)) yield `${system} knows no ${name}`;
  }
  if (system === "android" && node.props.removeClippedSubviews) {
    yield "Android may end the app while this list scrolls: use LongList";
  }
  if (
    system === "ios" &&
    node.props.automaticallyAdjustKeyboardInsets &&
    !node.props.contentInset
  ) {
    yield "A later list may get this one’s room for the keyboard: use Screen, or set a contentInset";
  }
  if (system === "android" && node.type === "RCTRawText" && textOf(node).includes("\t")) {
    yield `Android draws tabs hardly wider than a letter: ${textOf(node).slice(0, 80)}`;
  }
  const { fontFamily, fontWeight } = node.props;
  if (fontFamily !== undefined && !FONTS[system].has(fontFamily)) {
    yield `${system} has no font ${fontFamily}`;
  }
  // With that setting Android measures thin letters and draws bold ones.
  if (system === "android" && node.type === "RCTText" && !fontFamily && !fontWeight) {
    yield `With “Bold text” ${system} cuts off a text without a weight: ${JSON.stringify(asked)}`;
  }
}

/** On phones headings have no levels, and why a field is wrong has to be announced. */
const ONLY_IN_BROWSERS: ReadonlySet<string> = new Set(["aria-level", "aria-invalid"]);

/** What somebody who only hears the screen would miss. */
export function* silencesOf(phone: Phone): Generator<string> {
  const reader = new Reader(phone);
  const stops = reader.stops();
  for (const stop of stops) {
    const needed = STATE_OF[stop.role ?? ""];
    if (!stop.name) yield `Nobody hears what this is: ${wordsOf(stop)}`;
    const { expanded } = (stop.node.props.accessibilityState ?? {}) as Props;
    if (expanded === false && stop.expanded === undefined && !stop.value)
      yield `Nobody hears that this can be expanded: ${wordsOf(stop)}`;
    if (needed && stop[needed] === undefined)
      yield `Nobody hears how this stands: ${wordsOf(stop)}`;
  }
  const heard = stops.map(({ name }) => name).join("\n");
  for (const node of phone.shown()) {
    const { accessibilityLabel: label, role } = node.props;
    if (!label || heard.includes(String(label)) || reader.isKeptFrom(node)) continue;
    if (!GROUPS.has(String(role)) && node.type !== "RNCWebView") yield `Nobody hears “${label}”`;
  }
}

const STATE_OF: Record<string, "checked" | "selected" | "value" | undefined> = {
  checkbox: "checked",
  radio: "checked",
  switch: "checked",
  tab: "selected",
  slider: "value",
};

/** An iPhone can't say what a group is called without hiding what the group holds. */
const GROUPS: ReadonlySet<string> = new Set(
  "alertdialog dialog group list menu radiogroup tablist toolbar".split(" "),
);

/** The one style that nested lists of styles come to. */
function flat(style: unknown): Props {
  return Array.isArray(style) ? Object.assign({}, ...style.map(flat)) : ((style || {}) as Props);
}

/**
 * An iPhone stretches a scroll view over the whole sheet, title and buttons included, when it is a child
 * of the sheet itself. Fabric may make it one, since it leaves out views that only arrange others.
 */
export function* badSheets(nodes: readonly ViewNode[]): Generator<string> {
  for (const screen of nodes) {
    if (screen.props.stackPresentation !== "formSheet") continue;
    const content =
      find(screen, ({ type }) => type === "RNSSafeAreaView") ??
      find(screen, ({ type }) => type === "RNSScreenContentWrapper");
    if (
      content &&
      nativeViews(content.children).some(({ node }) => node.type === "RCTScrollView")
    ) {
      const [name] = String(screen.props.screenId).split("-");
      yield `The scroll view of the sheet ${name} would cover all of it`;
    }
  }
}

/** An iPhone draws a text as one picture, at three pixels a point, and none that is higher than this. */
const HIGHEST_TEXT = 16_384 / 3;
/** Yoga reckons with few digits: rounding to pixels may take this much of a text's height. */
const ROUNDED_OFF = 0.05;

/** What an iPhone leaves out: a very high text altogether, and a last line that lacks a hair of its height. */
export function* missingTexts({ tree, sizeOf, needsOf }: Screen): Generator<string> {
  for (const node of tree.all()) {
    if (node.type !== "RCTText") continue;
    const { height } = sizeOf(node);
    const lacking = needsOf(node).height - height;
    const text = textOf(node).slice(0, 80);
    if (height > HIGHEST_TEXT) yield `An iPhone would leave this empty: ${text}`;
    // The height that fonts give their lines is never in whole pixels, and has room to spare.
    if (node.props.lineHeight && lacking > 0 && lacking < ROUNDED_OFF)
      yield `An iPhone would leave out the last line of: ${text}`;
  }
}

/** In points: many times what a screen shows of a line, also in large letters. */
const WIDEST_TEXT = 100_000;

/** Whatever has room beyond the screen, Android lays out whole. The app stands still meanwhile. */
export function* endlessLines({ tree, sizeOf }: Screen): Generator<string> {
  for (const node of tree.all()) {
    if (node.type === "RCTText" && sizeOf(node).width > WIDEST_TEXT)
      yield `Android would lay out all of this line: ${textOf(node).slice(0, 80)}`;
  }
}

/** TalkBack goes on with what it was told of a view until it is told something else, be it an empty text. */
export function* staleNotes(nodes: readonly ViewNode[]): Generator<string> {
  const noteOf = (props?: Props) =>
    (props?.accessibilityValue as { text?: string } | undefined)?.text;
  for (const { props, propsBefore } of nodes) {
    const before = noteOf(propsBefore);
    if (before && noteOf(props) === undefined) yield `TalkBack goes on saying “${before}”`;
  }
}

/** Whatever begins a header takes the place of Android's back arrow, even if it is empty. */
export function* lostArrows(nodes: readonly ViewNode[]): Generator<string> {
  for (const { type, props, children } of nodes) {
    if (type !== "RNSScreenStackHeaderConfig" || props.hidden || props.backButtonInCustomView)
      continue;
    const left = children.find((part) => part.props.type === "left");
    if (left && !find(left, ({ props }) => props.accessible === true))
      yield "A header begins with neither a back arrow nor a button";
  }
}

/** Android opens no keyboard for a field that has the focus before the window of its dialog is there. */
export function* closedKeyboards(nodes: readonly ViewNode[]): Generator<string> {
  for (const modal of nodes) {
    if (modal.type !== "RCTModalHostView") continue;
    const field = find(modal, ({ props }) => props.autoFocus === true);
    if (field) yield `No keyboard for the field “${field.props.accessibilityLabel}” of a dialog`;
  }
}

function find(node: ViewNode, fits: (node: ViewNode) => boolean): ViewNode | undefined {
  if (fits(node)) return node;
  for (const child of node.children) {
    const found = find(child, fits);
    if (found) return found;
  }
  return undefined;
}
