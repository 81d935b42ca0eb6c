/*
 * Lists the icons by reading the names from the icon sets themselves, so one that is added to
 * these sets appears without a change here. The names become cells in three wrapping grids:
 * interface and product icons in the primary text colour, then providers and brands in the heading
 * colour.
 */
import { StyleSheet, Text, View } from "react-native";
import { Icon } from "../icons/Icon";
import { type IconName, iconSets } from "../icons/iconSets";
import { useTheme } from "../theme/useTheme";

const { remixIcons, productIcons, providerIcons, brandIcons } = iconSets;
/**
 * `Object.keys` is typed as plain strings, hence the cast. It holds as long as only icon sets are
 * passed.
 */
const names = (...sets: object[]) => sets.flatMap(Object.keys) as IconName[];

/** Every icon there is, under its name. */
export function IconGallery() {
  const { textPrimary, textHeading } = useTheme().color;
  return (
    <>
      <View style={[styles.grid, styles.first]}>
        {cells(names(remixIcons, productIcons), textPrimary)}
      </View>
      <View style={styles.grid}>{cells(names(providerIcons), textHeading)}</View>
      <View style={[styles.grid, styles.last]}>{cells(names(brandIcons), textHeading)}</View>
    </>
  );
}

/**
 * The name is the key, so sets that share a grid must not share a name.
 */
const cells = (icons: readonly IconName[], color: string) =>
  icons.map((name) => <Cell key={name} name={name} color={color} />);

/**
 * The label is kept to one line, so a long name is cut off and the rows stay even.
 */
function Cell({ name, color }: { name: IconName; color: string }) {
  const theme = useTheme();
  return (
    <View style={styles.cell}>
      <Icon name={name} size={22} color={color} />
      <Text numberOfLines={1} style={[styles.name, { color: theme.color.textTertiary }]}>
        {name}
      </Text>
    </View>
  );
}

/**
 * The fixed cell width decides how many fit: on a screen 390 wide, 358 remain within the padding,
 * which holds five cells of 62 with gaps of 6 (334), as six would need 402.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: "row", flexWrap: "wrap", gap: 6, paddingHorizontal: 16 },
  first: { paddingVertical: 16 },
  last: { paddingTop: 8 },
  cell: { width: 62, alignItems: "center", paddingVertical: 6, gap: 4 },
  name: { fontSize: 9.5 },
});
