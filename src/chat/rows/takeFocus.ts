import type { View } from "react-native";
import { focusReader } from "@/design";

export const takeFocus: (view: View | null) => void = focusReader;
