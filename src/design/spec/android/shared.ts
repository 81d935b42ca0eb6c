import { elevationHigh } from "../../theme/shadows";

/** Text styles that many parts share; each adds its colour. */
export const body = { size: 16, weight: 400, lineHeight: 24 } as const;
/** A row's or field's single line. */
export const title = { size: 16, weight: 400 } as const;
export const supporting = { size: 14, weight: 400, lineHeight: 20 } as const;
export const strong = { size: 14, weight: 500, lineHeight: 20 } as const;
/** The label of something to press. */
export const action = { size: 14, weight: 500, lineHeight: 20, letterSpacing: 0.1 } as const;
export const caption = { size: 12, weight: 400, lineHeight: 16 } as const;

/** Cards on a grouped page. */
export const card = { light: "@surface", dark: "@m3.container" } as const;
/** Cards on the canvas itself. */
export const plate = { light: "@inset", dark: "@surface" } as const;

/** Menus, dialogs, the toast. */
export const elevated = elevationHigh;
/** What always floats over the content: composer, dock. */
export const floating = {
  light: "0px 0px 0px 1px #1b27351a, 0px 4px 16px 0px #1b27351a",
  dark: "0px 0px 0px 1px #ffffff14, 0px 6px 20px 0px #080b1266",
};
export const outline = {
  light: "0px 0px 0px 1px inset #e3e5e9",
  dark: "0px 0px 0px 1px inset #30343c",
};
export const fieldOutline = {
  light: "0px 0px 0px 1px inset #00000070",
  dark: "0px 0px 0px 1px inset #ffffff70",
};
