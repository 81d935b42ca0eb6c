import { useNavigationState, useRoute } from "@react-navigation/native";
import { StyleSheet, View } from "react-native";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useNavigation } from "@/common/navigation/useNavigation";
import { Button, SheetHeader, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { FailureView } from "./FailureView";

type Props = {
  onRetry: () => void;
  /** Given for a sheet, whose own header went with its content. */
  sheet?: { title?: string };
};

/** What a stack shows in place of a screen that threw. It is opaque, also for a transparent route. */
export function FailedScreen({ onRetry, sheet }: Props) {
  const { color } = useTheme();
  const close = useCloseScreen();
  // One bad record often fails several screens of a stack: once it is mended, one Retry is enough.
  useReloadOnFocus(onRetry);
  return (
    <View style={[styles.page, !sheet && { backgroundColor: color.canvas }]}>
      {sheet ? <SheetHeader title={sheet.title} onClose={close} /> : null}
      <FailureView onRetry={onRetry}>{sheet ? null : <WayOut />}</FailureView>
    </View>
  );
}

function WayOut() {
  const { t } = useT();
  const navigation = useNavigation();
  const close = useCloseScreen();
  const { key, name } = useRoute();
  const isFirst = useNavigationState((stack) => stack.routes[0]?.key === key);
  const link = (title: string, onPress: () => void) => (
    <Button variant="link" title={title} onPress={onPress} />
  );
  if (!isFirst || navigation.getParent()) return link(t("Back"), close);
  if (name === "Login") return null;
  // Nothing lies beneath home. The settings need none of its data, and let the user sign out.
  if (name === "Home") return link(t("Settings"), () => navigation.navigate("Settings"));
  return link(t("Home"), () => navigation.replace("Home"));
}

const styles = StyleSheet.create({ page: { flexGrow: 1 } });
