import type { System } from "./device";
import { nativeViews } from "./nativeViews";
import type { Props, ViewNode } from "./viewTree";

/** Some that each system has. It puts its usual one in the place of any other, without a word. */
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
  const { fontFamily } = node.props;
  if (fontFamily !== undefined && !FONTS[system].has(fontFamily)) {
    yield `${system} has no font ${fontFamily}`;
  }
}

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

function find(node: ViewNode, fits: (node: ViewNode) => boolean): ViewNode | undefined {
  if (fits(node)) return node;
  for (const child of node.children) {
    const found = find(child, fits);
    if (found) return found;
  }
  return undefined;
}
