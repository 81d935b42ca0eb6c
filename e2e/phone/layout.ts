import {
  Align,
  type Config,
  Direction,
  Display,
  Edge,
  Errata,
  FlexDirection,
  Gutter,
  Justify,
  Overflow,
  PositionType,
  Wrap,
  type Yoga,
  type Node as YogaNode,
} from "yoga-layout/load";
import type { Device } from "./device";
import { type Props, textOf, type ViewNode } from "./viewTree";

export type Frame = { x: number; y: number; width: number; height: number };

/** A phone's window, unless its journey sets another. */
export const WINDOW = { width: 412, height: 915 };
export const INSETS = { top: 40, right: 0, bottom: 24, left: 0 };

/** How high a header is, without the room above it for the time and battery. */
const HEADER = { android: 56, ios: 44 };

/** Texts end, and everything stands, at whole pixels. */
const PIXELS_A_POINT = { android: 1, ios: 3 };

/** No fonts here: every letter is as wide as this share of the font's size. */
const LETTER_WIDTH = 0.52;
const CODE = { fonts: /^(monospace|Menlo)$/, letterWidth: 0.6 };
/** These are as wide as the font is high. */
const CHINESE = /[\u3000-\u9FFF\uFF00-\uFFEF]/g;
const LINE_HEIGHT = 1.3;
/** Android enlarges large letters and lines less: to twice the usual size about by so much at most. */
const MOST_GROWTH = 12;
const FONT_SIZE = 14;

type Length = number | `${number}%`;
type Setter = (node: YogaNode, value: never) => void;

const EDGES = {
  "": Edge.All,
  Left: Edge.Left,
  Top: Edge.Top,
  Right: Edge.Right,
  Bottom: Edge.Bottom,
  Start: Edge.Start,
  End: Edge.End,
  Horizontal: Edge.Horizontal,
  Vertical: Edge.Vertical,
};

const ALIGN: Record<string, Align> = {
  auto: Align.Auto,
  "flex-start": Align.FlexStart,
  center: Align.Center,
  "flex-end": Align.FlexEnd,
  stretch: Align.Stretch,
  baseline: Align.Baseline,
  "space-between": Align.SpaceBetween,
  "space-around": Align.SpaceAround,
  "space-evenly": Align.SpaceEvenly,
};

const JUSTIFY: Record<string, Justify> = {
  "flex-start": Justify.FlexStart,
  center: Justify.Center,
  "flex-end": Justify.FlexEnd,
  "space-between": Justify.SpaceBetween,
  "space-around": Justify.SpaceAround,
  "space-evenly": Justify.SpaceEvenly,
};

const DIRECTION: Record<string, FlexDirection> = {
  column: FlexDirection.Column,
  "column-reverse": FlexDirection.ColumnReverse,
  row: FlexDirection.Row,
  "row-reverse": FlexDirection.RowReverse,
};

const DISPLAY: Record<string, Display> = {
  flex: Display.Flex,
  none: Display.None,
  contents: Display.Contents,
};

const OVERFLOW: Record<string, Overflow> = {
  visible: Overflow.Visible,
  hidden: Overflow.Hidden,
  scroll: Overflow.Scroll,
};

/** How each style that moves or sizes a box is told to Yoga. */
const setters: Record<string, Setter> = {
  width: (node, value: Length) => node.setWidth(value),
  height: (node, value: Length) => node.setHeight(value),
  minWidth: (node, value: Length) => node.setMinWidth(value),
  minHeight: (node, value: Length) => node.setMinHeight(value),
  maxWidth: (node, value: Length) => node.setMaxWidth(value),
  maxHeight: (node, value: Length) => node.setMaxHeight(value),
  aspectRatio: (node, value: number) => node.setAspectRatio(value),
  flex: (node, value: number) => node.setFlex(value),
  flexGrow: (node, value: number) => node.setFlexGrow(value),
  flexShrink: (node, value: number) => node.setFlexShrink(value),
  flexBasis: (node, value: Length) => node.setFlexBasis(value),
  flexDirection: (node, value: string) =>
    node.setFlexDirection(DIRECTION[value] ?? FlexDirection.Column),
  flexWrap: (node, value: string) => node.setFlexWrap(value === "wrap" ? Wrap.Wrap : Wrap.NoWrap),
  alignItems: (node, value: string) => node.setAlignItems(ALIGN[value] ?? Align.Stretch),
  alignSelf: (node, value: string) => node.setAlignSelf(ALIGN[value] ?? Align.Auto),
  alignContent: (node, value: string) => node.setAlignContent(ALIGN[value] ?? Align.FlexStart),
  justifyContent: (node, value: string) =>
    node.setJustifyContent(JUSTIFY[value] ?? Justify.FlexStart),
  position: (node, value: string) =>
    node.setPositionType(value === "absolute" ? PositionType.Absolute : PositionType.Relative),
  inset: (node, value: Length) => node.setPosition(Edge.All, value),
  display: (node, value: string) => node.setDisplay(DISPLAY[value] ?? Display.Flex),
  overflow: (node, value: string) => node.setOverflow(OVERFLOW[value] ?? Overflow.Visible),
  gap: (node, value: Length) => node.setGap(Gutter.All, value),
  rowGap: (node, value: Length) => node.setGap(Gutter.Row, value),
  columnGap: (node, value: Length) => node.setGap(Gutter.Column, value),
};
for (const [name, edge] of Object.entries(EDGES)) {
  setters[`margin${name}`] = (node, value: Length) => node.setMargin(edge, value);
  setters[`padding${name}`] = (node, value: Length) => node.setPadding(edge, value);
  setters[`border${name}Width`] = (node, value: number) => node.setBorder(edge, value);
  if (edge <= Edge.End) {
    setters[name.toLowerCase()] = (node, value: Length) => node.setPosition(edge, value);
  }
}

/** What a text or field gets its size by. */
type Basis = { text: string; fontScale: number };

/** Places every view with Yoga, as a phone does. Only the width of text is a guess. */
export class Layout {
  private frames = new Map<number, Frame>();
  private readonly measured = new WeakMap<ViewNode, Basis>();
  private readonly config: Config;

  constructor(
    private readonly yoga: Yoga,
    private readonly device: Device,
  ) {
    this.config = yoga.Config.create();
    // React Native keeps all of Yoga's old errors, or apps would change their look.
    this.config.setErrata(Errata.All);
    this.config.setPointScaleFactor(PIXELS_A_POINT[device.system]);
  }

  /** Where a view stands in its parent. */
  frameOf(node: ViewNode): Frame | undefined {
    return this.frames.get(node.tag);
  }

  /** How high a text is in its width, and about how many of its letters show. */
  needsOf(text: ViewNode): { height: number; letters: number } {
    // Yoga rounds widths, and a line that lacks a fraction would break.
    const width = (this.frameOf(text)?.width ?? 0) + 1;
    return sizeOfText(text, textOf(text), width, this.device);
  }

  /** Places all views anew, and gives those that are new, have moved or have another size. */
  update(roots: readonly ViewNode[]): { node: ViewNode; isNew: boolean }[] {
    const changed: { node: ViewNode; isNew: boolean }[] = [];
    const before = this.frames;
    this.frames = new Map();
    const read = (node: ViewNode, box: YogaNode) => {
      const { left, top, width, height } = box.getComputedLayout();
      const frame = { x: left || 0, y: top || 0, width: width || 0, height: height || 0 };
      const old = before.get(node.tag);
      const same =
        old?.x === frame.x &&
        old.y === frame.y &&
        old.width === frame.width &&
        old.height === frame.height;
      this.frames.set(node.tag, same ? old : frame);
      if (!same) changed.push({ node, isNew: !old });
      childrenOf(node).forEach((child, at) => {
        read(child, box.getChild(at));
      });
    };

    const window = this.yoga.Node.create(this.config);
    const { width, height } = this.device.window;
    window.setWidth(width);
    window.setHeight(height);
    roots.forEach((root, at) => {
      window.insertChild(this.boxOf(root), at);
    });
    window.calculateLayout(width, height, Direction.LTR);
    roots.forEach((root, at) => {
      read(root, window.getChild(at));
    });
    window.freeRecursive();
    return changed;
  }

  /**
   * An iPhone measures a text again only when React has changed it, and a field then by what it showed
   * before, unless somebody has typed the new text.
   */
  private basisOf(node: ViewNode, text: string): Basis {
    const { system, fontScale } = this.device;
    if (system !== "ios") return { text, fontScale };
    const known = this.measured.get(node);
    if (known) return known;
    const { props, propsBefore } = node;
    const isTyped = propsBefore?.mostRecentEventCount !== props.mostRecentEventCount;
    const isLate = propsBefore && isField(node) && !isTyped;
    const basis = { text: isLate ? textIn(propsBefore) : text, fontScale };
    this.measured.set(node, basis);
    return basis;
  }

  /** `signs` is how much of its top a screen leaves to the time and battery. */
  private boxOf(node: ViewNode, signs = INSETS.top): YogaNode {
    const { window, system } = this.device;
    const box = this.yoga.Node.create(this.config);
    for (const name in node.props) setters[name]?.(box, node.props[name] as never);
    if (node.type === "RCTModalHostView") {
      box.setWidth(window.width);
      box.setHeight(window.height);
    }
    const modal = system === "ios" ? modalHeight(node, window.height) : undefined;
    if (modal !== undefined) box.setHeight(modal);
    else if (isScreen(node)) box.setPosition(Edge.Top, topOfScreen(node, this.device, signs));
    if (isHeader(node)) {
      box.setPosition(Edge.Top, node.props.translucent ? signs : -HEADER[system]);
    }
    const text = measuredText(node);
    if (text !== undefined) {
      const basis = this.basisOf(node, text);
      box.setMeasureFunc((width) => {
        const size = sizeOfText(node, basis.text, width, { ...basis, system });
        const upToPixel = (length: number) =>
          Math.ceil(length * PIXELS_A_POINT[system]) / PIXELS_A_POINT[system];
        return { width: upToPixel(size.width), height: upToPixel(size.height) };
      });
    }
    childrenOf(node).forEach((child, at) => {
      box.insertChild(this.boxOf(child, modal === undefined ? signs : 0), at);
    });
    return box;
  }
}

/**
 * How high an iPhone makes a sheet or modal, which ends with the window. It tells React nothing of where
 * that begins: all within is measured from its top.
 */
export function modalHeight(node: ViewNode, windowHeight: number): number | undefined {
  if (!isScreen(node)) return undefined;
  const { props } = node;
  const whole = windowHeight - INSETS.top;
  if (props.stackPresentation === "modal") return whole;
  if (props.stackPresentation !== "formSheet") return undefined;
  const share = (props.sheetAllowedDetents as number[])[Number(props.sheetInitialDetent)] ?? 1;
  return share > 0 ? share * whole : undefined;
}

const isScreen = ({ type }: ViewNode) => type === "RNSScreen" || type === "RNSModalScreen";
const isHeader = ({ type }: ViewNode) => type === "RNSScreenStackHeaderConfig";

/** A page begins below its header, and Android's sheet where it does when it is drawn up. */
function topOfScreen({ props, children }: ViewNode, { system, window }: Device, signs: number) {
  if (props.stackPresentation === "formSheet") {
    const highest = (props.sheetAllowedDetents as number[]).at(-1) ?? 1;
    return highest > 0 ? window.height - highest * (window.height - INSETS.top) : 0;
  }
  const header = children.find(isHeader)?.props;
  return header && !header.hidden && !header.translucent ? signs + HEADER[system] : 0;
}

export const isField = (node: ViewNode) => /TextInput/.test(node.type);

/** The text that gives a view its size, if it is a text or a field. */
function measuredText(node: ViewNode): string | undefined {
  if (node.type === "RCTText") return textOf(node);
  return isField(node) ? textIn(node.props) : undefined;
}

const textIn = (field: Props) => String(field.text ?? "");

/** The parts of a text or a drawing take no place of their own. */
function childrenOf(node: ViewNode): readonly ViewNode[] {
  return measuredText(node) !== undefined || node.type.startsWith("RNSVG") ? [] : node.children;
}

function sizeOfText(
  { props }: ViewNode,
  text: string,
  width: number,
  { system, fontScale }: Pick<Device, "system" | "fontScale">,
) {
  const scale = Math.min(fontScale, Number(props.maxFontSizeMultiplier) || fontScale);
  const enlarged = (size: number) =>
    size + (scale - 1) * (system === "android" ? Math.min(size, MOST_GROWTH) : size);
  const fontSize = enlarged(Number(props.fontSize ?? FONT_SIZE));
  const room = width > 0 ? width : Number.POSITIVE_INFINITY;
  const isCode = CODE.fonts.test(String(props.fontFamily));
  const letter = fontSize * (isCode ? CODE.letterWidth : LETTER_WIDTH);
  const widths = text.split("\n").map((line) => {
    const chinese = line.match(CHINESE)?.length ?? 0;
    return chinese * fontSize + (line.length - chinese) * letter;
  });
  const lines = widths.reduce((sum, each) => sum + Math.max(1, Math.ceil(each / room)), 0);
  const shown = Math.min(lines, Number(props.numberOfLines) || Number.POSITIVE_INFINITY);
  return {
    width: Math.min(room, Math.max(...widths)),
    height: shown * (enlarged(Number(props.lineHeight ?? 0)) || fontSize * LINE_HEIGHT),
    letters: shown < lines ? Math.floor((shown * room) / letter) : text.length,
  };
}
