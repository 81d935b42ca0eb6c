import { useLayoutEffect } from "react";
import { View } from "react-native";
import { useNavigation } from "@/common/navigation/useNavigation";
import { Check, IconButton, useTheme } from "@/design";

type HeaderCheck = {
  /** What a press does, such as "Save". */
  label: string;
  enabled: boolean;
  onPress: () => void;
  /** How much of it is seen while it can't be pressed. */
  idleOpacity?: number;
};

/** Puts a check mark at the end of the page's header, to keep what was changed on the page. */
export function useHeaderCheck({ label, enabled, onPress, idleOpacity = 0.35 }: HeaderCheck): void {
  const { color } = useTheme();
  const navigation = useNavigation();
  // Set anew for each change, since it keeps what was there when it was made.
  const button = (
    <IconButton
      navBar
      label={label}
      disabled={!enabled}
      onPress={onPress}
      icon={
        <View style={{ opacity: enabled ? 1 : idleOpacity }}>
          <Check size={24} color={color.textHeading} />
        </View>
      }
    />
  );
  useLayoutEffect(() => {
    navigation.setOptions({ headerRight: () => button });
  }, [navigation, button]);
}
