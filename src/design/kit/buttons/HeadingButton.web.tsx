import { StyleSheet, View } from "react-native";
import type { HeadingButtonView } from "./headingButtonProps";
import { Pressable } from "./Pressable";

export const HeadingButton: HeadingButtonView = ({ level, ...props }) => (
  <View role="heading" aria-level={level} style={styles.heading}>
    <Pressable {...props} role="button" />
  </View>
);

const styles = StyleSheet.create({ heading: { maxWidth: "100%" } });
