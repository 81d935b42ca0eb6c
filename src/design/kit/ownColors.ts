import { browserStyle } from "./browserStyle";

/** Windows' contrast themes take all backgrounds away. For a mark or control that nothing else draws. */
export const ownColors = browserStyle({ forcedColorAdjust: "none" });
