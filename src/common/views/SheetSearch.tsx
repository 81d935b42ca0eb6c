import { View } from "react-native";
import {
  Icon,
  pick,
  SearchField,
  type SearchFieldProps,
  useMetrics,
  useSpec,
  useTheme,
} from "@/design";

/** The search field below a sheet's header. */
export function SheetSearch(props: Omit<SearchFieldProps, "icon">) {
  const { resolve } = useTheme();
  const { pageX } = useMetrics();
  const icon = pick(useSpec("search-field")).parts.icon?.icon;
  return (
    <View style={{ paddingTop: 4, paddingBottom: 12, paddingHorizontal: pageX }}>
      <SearchField
        {...props}
        icon={<Icon name="search" size={icon?.size ?? 16} color={resolve(icon?.color)} />}
      />
    </View>
  );
}
