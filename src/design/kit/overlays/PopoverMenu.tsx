import type { ReactNode } from "react";
import { ScrollView, StyleSheet, useWindowDimensions, View } from "react-native";
import { boxStyle, pick } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { menuSurface } from "../../theme/skinLooks";
import { useTheme } from "../../theme/useTheme";
import { Overlay } from "./Overlay";

const EDGE = 12;

export type PopoverMenuProps = {
  visible: boolean;
  onClose: () => void;
  /** The menu's upper edge in the window. */
  top: number;
  align?: "left" | "right" | "center";
  width?: number;
  /** What screen readers say for the backdrop, which closes the menu. */
  label: string;
  children: ReactNode;
};

/**
 * A menu under a control of the page's header. A press on an entry doesn't close it: the entry's
 * callback does.
 */
export function PopoverMenu({ visible, onClose, top, width = 300, ...props }: PopoverMenuProps) {
  const theme = useTheme();
  const { root } = pick(useSpec("context-menu"));
  const window = useWindowDimensions();
  const surface = menuSurface(theme);
  const w = Math.min(width, window.width - 2 * EDGE);
  const free = window.width - w;
  const left = { left: EDGE, right: free - EDGE, center: free / 2 }[props.align ?? "center"];
  return (
    <Overlay visible={visible} onClose={onClose} backdrop={{ closes: true, label: props.label }}>
      <View
        role="menu"
        style={[
          styles.panel,
          { top, left, width: w, maxHeight: window.height - top - 2 * EDGE },
          { backgroundColor: theme.color.raised },
          boxStyle(root, theme, { padding: false }),
          surface && { backgroundColor: surface.bg, boxShadow: surface.shadow },
        ]}
      >
        <ScrollView
          bounces={false}
          // Else the first press while a field has the focus would only take that away.
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={boxStyle({ padding: root.padding }, theme)}
        >
          {props.children}
        </ScrollView>
      </View>
    </Overlay>
  );
}

/** Entries of a `PopoverMenu` that belong together, under a separator unless they are `first`. */
export function MenuSection({ children, first }: { children: ReactNode; first?: boolean }) {
  const { color } = useTheme();
  return (
    <View style={first ? null : [styles.parted, { borderTopColor: color.separator }]}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { position: "absolute", overflow: "hidden" },
  parted: { marginTop: 4, paddingTop: 4, borderTopWidth: StyleSheet.hairlineWidth },
});
