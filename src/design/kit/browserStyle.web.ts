/** CSS that react-native-web passes on to the browser and that React Native's types lack. */
export const browserStyle = (style: Record<string, string>) => style as Record<never, never>;

/**
 * Whether the browser keeps what is read in its place while the parts above find their height. Safari
 * doesn't.
 */
const keepsPlace = "overflowAnchor" in document.documentElement.style;

/** For a part of a long page: the browser leaves it out while it can’t be seen, and guesses its height. */
export const leftOut = (height: number) =>
  keepsPlace
    ? browserStyle({ contentVisibility: "auto", containIntrinsicSize: `auto ${height}px` })
    : {};
