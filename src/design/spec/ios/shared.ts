/** Under translucent buttons and fields; in dark themes they cast none. */
export const soft = { light: "0px 1px 3px 0px #0000000f", dark: "0px 1px 3px 0px #00000000" };

/** An outline drawn inside the box, as strong as the token `borderStrong`. */
export const outline = {
  light: "0px 0px 0px 1px inset #c6cad2",
  dark: "0px 0px 0px 1px inset #505663",
};

export const sub = { size: 12.5, weight: 400, lineHeight: 17.5, color: "@textTertiary" } as const;
