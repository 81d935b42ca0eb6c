import { useNavigation as useStack } from "@react-navigation/native";
import type { NativeStackNavigationProp } from "@react-navigation/native-stack";
import type { RouteParams } from "./routeNames";

export type Navigation = NativeStackNavigationProp<RouteParams>;

/** Opens other screens by their route's name, goes back, and sets what this screen's header shows. */
export const useNavigation = (): Navigation => useStack<Navigation>();
