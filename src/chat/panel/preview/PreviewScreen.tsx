import { useLayoutEffect } from "react";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useNavigation } from "@/common/navigation/useNavigation";
import { ToastHost, useScreenBack, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { HeaderIcon } from "../../parts/HeaderIcon";
import { PreviewView } from "./PreviewView";

export function PreviewScreen({ route }: ScreenProps<"Preview">) {
  const { sessionId, url } = route.params;
  const { t } = useT();
  const { color } = useTheme();
  const { bottom } = useSafeAreaInsets();
  const navigation = useNavigation();
  useLayoutEffect(() => {
    navigation.setOptions({
      headerLeft: () => (
        <HeaderIcon icon="close" label={t("Close")} onPress={() => navigation.goBack()} />
      ),
    });
  }, [navigation, t]);
  useScreenBack(() => {
    navigation.goBack();
    return true;
  });
  return (
    <>
      <PreviewView
        sessionId={sessionId}
        initialUrl={url}
        background={color.canvas}
        bottom={bottom}
      />
      <ToastHost />
    </>
  );
}
