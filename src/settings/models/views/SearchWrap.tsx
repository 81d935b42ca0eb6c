import { Icon, Inset, SearchField, type SearchFieldProps, useTheme } from "@/design";

/** The search at the top of a page of rows. */
export function SearchWrap(props: Omit<SearchFieldProps, "icon">) {
  const { color } = useTheme();
  return (
    <Inset style={{ paddingTop: 8 }}>
      <SearchField {...props} icon={<Icon name="search" size={16} color={color.textTertiary} />} />
    </Inset>
  );
}
