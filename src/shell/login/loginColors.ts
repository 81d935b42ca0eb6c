import type { Theme } from "@/design/theme/theme";

/** The colour of links, carets and of the field that has the focus. */
export const accentOf = ({ m3, color }: Theme): string => m3?.primary ?? color.accentText;

/** The page, and whatever must hide the outline that it lies on. */
export const pageColorOf = ({ m3, color }: Theme): string => m3?.background ?? color.window;

/** An outline that takes no room, so that nothing moves when it grows. */
export const innerRing = (width: number, color: string) => `0px 0px 0px ${width}px inset ${color}`;
