/** CSS that react-native-web passes on to the browser and that React Native's types lack. */
export const browserStyle = (style: Record<string, string>) => style as Record<never, never>;
