import type { Props, ViewNode } from "./viewTree";

/** A view that the phone really makes, with those that stand in it. */
export type NativeView = { node: ViewNode; children: readonly NativeView[] };

/** Fabric leaves out views that only arrange others, and whatever was said of them is lost. */
export function nativeViews(nodes: readonly ViewNode[]): NativeView[] {
  return nodes.flatMap((node) => {
    const children = nativeViews(node.children);
    if (node.type !== "RCTView" || holdsChildren(node.props)) return [{ node, children }];
    return isDrawn(node.props) ? [{ node, children: [] }, ...children] : children;
  });
}

/** Whether a plain view must stay around its children. */
const holdsChildren = (props: Props): boolean =>
  props.collapsable === false ||
  props.accessible === true ||
  props.accessibilityElementsHidden === true ||
  props.accessibilityViewIsModal === true ||
  Boolean(props.nativeID || props.transform) ||
  (props.importantForAccessibility ?? "auto") !== "auto" ||
  (props.opacity ?? 1) !== 1 ||
  (props.overflow ?? "visible") !== "visible" ||
  props.zIndex !== undefined ||
  props.display === "none" ||
  /^(none|box-only)$/.test(String(props.pointerEvents)) ||
  Object.keys(props).some((name) => /^on[A-Z]/.test(name) && name !== "onLayout");

/** Whether a plain view shows anything itself. */
const isDrawn = (props: Props): boolean =>
  Boolean(props.backgroundColor || props.boxShadow || props.testID) ||
  Object.keys(props).some((name) => /^border\w*Width$/.test(name));
