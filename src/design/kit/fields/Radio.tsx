/*
 * Draws a ring, with a dot in its middle if the look has a fill. `radioLook` decides on sizes and
 * colours from the theme and `selected`, and the code here only makes circles of them.
 */
import { StyleSheet, View } from "react-native";
import { radioLook } from "../../theme/skinLooks";
import { useTheme } from "../../theme/useTheme";
import { ownColors } from "../ownColors";

/** The mark of a radio button. It takes no press itself: the row around it does. */
export function Radio({ selected }: { selected: boolean }) {
  const look = radioLook(useTheme(), selected);
  // Half the size as radius makes a circle: a size of 20 gets 10.
  return (
    <View
      style={[
        styles.ring,
        ownColors,
        {
          width: look.size,
          height: look.size,
          borderRadius: look.size / 2,
          borderWidth: look.stroke,
          borderColor: look.ring,
        },
      ]}
    >
      {look.fill ? (
        <View
          style={{
            width: look.dot,
            height: look.dot,
            borderRadius: look.dot / 2,
            backgroundColor: look.fill,
          }}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  ring: { alignItems: "center", justifyContent: "center" },
});
