import { View } from "react-native";
import type { NamedGroupView } from "./namedGroupProps";

export const NamedGroup: NamedGroupView = ({ name, ...props }) => (
  <View {...props} role={name ? "group" : undefined} aria-label={name} />
);
