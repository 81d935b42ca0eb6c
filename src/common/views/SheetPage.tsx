import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { pick, SheetHeader, ToastHost, useSpec, useTheme } from "@/design";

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
  const { color, resolve } = useTheme();
  const { background } = pick(useSpec("sheet"), "large").root;
  return (
    <View style={[styles.page, { backgroundColor: resolve(background) ?? color.surface }]}>
      <SheetHeader title={title} onClose={onClose} left={left} right={right} />
      <View style={styles.body}>{children}</View>
      <ToastHost top={12} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  body: { flex: 1, minHeight: 0 },
});
