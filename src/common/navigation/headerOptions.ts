import type { TextStyle } from "react-native";
import { pick, textStyle } from "@/design/spec/styles";
import type { Theme } from "@/design/theme/theme";
import type { RouteOptions } from "./routeNames";

/** The look of a page's header; the names are React Navigation's. */
export type HeaderOptions = {
  headerShadowVisible?: boolean;
  headerTintColor?: string;
  headerTitleStyle?: Pick<TextStyle, "fontSize" | "fontWeight"> & { color?: string };
  headerTitleAlign?: "left" | "center";
  headerTransparent?: boolean;
  headerStyle?: { backgroundColor?: string };
  headerBackButtonDisplayMode?: "minimal";
  scrollEdgeEffects?: { top: "soft" | "hidden"; bottom?: "hidden" };
};

/** What every page of a stack begins with. Settings pages take the look "modal" over it. */
export function headerOptions(theme: Theme, look: "page" | "modal" = "page"): HeaderOptions {
  const { root, parts } = pick(theme.spec["nav-bar"], look, "page");
  const title = textStyle(parts.title?.text, theme);
  const common: HeaderOptions = {
    headerShadowVisible: false,
    headerTintColor: theme.color.textPrimary,
    headerTitleStyle: {
      ...(title.fontSize && { fontSize: title.fontSize }),
      ...(title.fontWeight && { fontWeight: title.fontWeight }),
      color: String(title.color ?? theme.color.textPrimary),
    },
  };
  if (theme.skin === "ios") {
    return {
      ...common,
      headerTitleAlign: "center",
      headerTransparent: true,
      headerBackButtonDisplayMode: "minimal",
      scrollEdgeEffects: { top: "soft" },
    };
  }
  const backgroundColor = theme.resolve(root.background) ?? theme.color.canvas;
  return { ...common, headerTitleAlign: "left", headerStyle: { backgroundColor } };
}

/** In the ios skin a sheet that shows the navigator's header gets an opaque one; its own options win. */
export function withSheetHeader(theme: Theme, options: RouteOptions): RouteOptions & HeaderOptions {
  const drawsHeader = options.presentation === "formSheet" && options.headerShown !== false;
  if (!drawsHeader || theme.skin !== "ios") return options;
  const headerStyle = { backgroundColor: theme.color.sheet };
  return { headerTransparent: false, headerStyle, ...options };
}
