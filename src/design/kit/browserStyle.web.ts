/** CSS that react-native-web passes on to the browser and that React Native's types lack. */
export const browserStyle = (style: Record<string, string>) => style as Record<never, never>;

/** Without this a browser doesn't keep what is read in its place while what lies above finds its height. Safari lacks it. */
const keepsPlace = "overflowAnchor" in document.documentElement.style;

/** For a part of a long page: the browser leaves it out while it can’t be seen, and guesses its height. */
export const leftOut = (height: number) =>
  keepsPlace
    ? browserStyle({ contentVisibility: "auto", containIntrinsicSize: `auto ${height}px` })
    : {};
