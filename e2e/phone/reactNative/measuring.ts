import type { NativeModules, NativeSide } from "../nativeSide";
import type { ViewNode } from "../viewTree";

type TellFrame = (x: number, y: number, width: number, height: number) => void;

/** Where views stand, as components ask for it. */
export function measuring({ screen }: NativeSide): NativeModules {
  const { tree } = screen;
  return {
    NativeDOMCxx: {
      linkRootNode: (tag: number, handle: ViewNode["handle"]): ViewNode => ({
        tag,
        type: "RootView",
        props: {},
        handle,
        children: [],
      }),
      isConnected: (node: ViewNode) => tree.current(node) !== undefined,
      getParentNode: (node: ViewNode) => tree.parent(node)?.handle,
      getChildNodes: (node: ViewNode) => tree.current(node)?.children.map(({ handle }) => handle),
      getTagName: (node: ViewNode) => `RN:${node.type}`,
      getBoundingClientRect(node: ViewNode) {
        const { x, y, width, height } = screen.frameOf(node);
        return [x, y, width, height];
      },
      measureInWindow(node: ViewNode, tell: TellFrame) {
        const { x, y, width, height } = screen.frameOf(node);
        tell(x, y, width, height);
      },
      measure(
        node: ViewNode,
        tell: (...frame: [...Parameters<TellFrame>, number, number]) => void,
      ) {
        const { x, y, width, height } = screen.frameOf(node);
        tell(0, 0, width, height, x, y);
      },
      measureLayout(node: ViewNode, container: ViewNode, _fail: () => void, tell: TellFrame) {
        const { x, y, width, height } = screen.frameOf(node);
        const origin = screen.frameOf(container);
        tell(x - origin.x, y - origin.y, width, height);
      },
      // What a finger moves without React. It looks moved, but no view stands elsewhere for that.
      setNativeProps: () => {},
    },
  };
}
