import { DesignSystemScreen } from "./design/showcase/DesignSystemScreen";

/** Every screen of the app. */
export const routes = [
  {
    name: "DesignSystem",
    path: "design-system",
    title: "Design System",
    component: DesignSystemScreen,
  },
];
