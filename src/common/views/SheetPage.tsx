import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { SheetHeader, ToastHost } from "@/design";

export type SheetPageProps = {
  title: string;
  /** Without it there is no close button. */
  onClose?: () => void;
  /** In the header, before the title, such as the button back to an earlier page of the sheet. */
  left?: ReactNode;
  /** In the header, before the close button. */
  right?: ReactNode;
  children: ReactNode;
};

/** The frame of a screen that opens as a sheet. Toasts show inside it while it is on top. */
export function SheetPage({ title, onClose, left, right, children }: SheetPageProps) {
  return (
    <View style={styles.fill}>
      <SheetHeader title={title} onClose={onClose} left={left} right={right} />
      <View style={styles.fill}>{children}</View>
      <ToastHost top={12} />
    </View>
  );
}

const styles = StyleSheet.create({
  // `flex: 1` would give a sheet that is as high as its content no height at all on a phone.
  fill: { flexGrow: 1, flexShrink: 1, minHeight: 0 },
});
