import { type NavigationAction, usePreventRemove, useRoute } from "@react-navigation/native";
import { useEffect, useRef } from "react";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import type { RouteParams } from "@/common/navigation/routeNames";
import { useNavigation } from "@/common/navigation/useNavigation";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { askToCancel } from "./askToCancel";
import { canCancelLocal } from "./localUpload";
import type { useLocalUpload } from "./useLocalUpload";

/**
 * However the sheet is closed, it asks first while its upload would end with it. A sign-out takes the
 * sheet away without a question.
 */
export function useAskedClose(local: ReturnType<typeof useLocalUpload>): void {
  const navigation = useNavigation();
  const { params } = useRoute() as { params?: RouteParams["Upload"] };
  const translator = useT();
  const { hasSignedOut } = useServices();
  const isOutOfSight = useRef(false);
  useEffect(
    () =>
      navigation.addListener("sheetDetentChange", ({ data: { index } }) => {
        isOutOfSight.current = index < 0;
      }),
    [navigation],
  );

  const closing = useOneAtATime(async (action: NavigationAction) => {
    const close = () => navigation.dispatch(action);
    const isGivenUp = async () => (await askToCancel(translator)) && local.cancel();
    if (!isOutOfSight.current) {
      if (await isGivenUp()) close();
      return;
    }
    // Android lets nobody keep a sheet from being dragged away, and can't show it again. So it closes,
    // and a new one takes its place.
    local.outlastSheet();
    close();
    if ((await isGivenUp()) || hasSignedOut()) local.end();
    else navigation.navigate("Upload", params);
  });
  usePreventRemove(canCancelLocal(local), ({ data }) => closing.run(data.action));
}
