import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "@/design";
import type { VendorMark } from "./usageReport";

const CIRCLE = 20;
const MARK = 11;
/** As much as leaves every mark whole. */
const OVERLAP = 3;
const OUTLINE = 1.5;

/**
 * The vendors' marks, each lying a little over the next; `ring` is the colour of the ground. With little
 * room the last ones are left out.
 */
export function VendorLogos({ marks, ring }: { marks: readonly VendorMark[]; ring: string }) {
  const { color, dark } = useTheme();
  const look = {
    backgroundColor: dark ? color.fillStrong : color.surface,
    boxShadow: `0px 0px 0px ${OUTLINE}px ${ring}`,
  };
  return (
    <View aria-hidden style={styles.row}>
      {/* The first one in a line never moves on to the next. */}
      <View style={styles.first} />
      {marks.map((mark, index) => (
        <View
          key={mark}
          style={[
            styles.circle,
            look,
            { zIndex: marks.length - index, marginLeft: index > 0 ? -OVERLAP : 0 },
          ]}
        >
          <Icon name={mark} size={MARK} color={color.textHeading} />
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  // Takes the width that the text leaves. Marks that don't fit wrap to a second line, which is clipped.
  row: {
    flex: 1,
    flexDirection: "row",
    flexWrap: "wrap",
    height: CIRCLE,
    marginLeft: 4,
    overflow: "hidden",
  },
  first: { height: CIRCLE },
  circle: {
    width: CIRCLE,
    height: CIRCLE,
    borderRadius: CIRCLE / 2,
    alignItems: "center",
    justifyContent: "center",
  },
});
