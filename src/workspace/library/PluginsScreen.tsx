import type { ScreenProps } from "@/common/navigation/routeNames";
import { LibraryView } from "./LibraryView";
import { libKind } from "./libraryItems";

export function PluginsScreen({ route }: ScreenProps<"Plugins">) {
  return <LibraryView kind={libKind(route.params?.kind)} />;
}
