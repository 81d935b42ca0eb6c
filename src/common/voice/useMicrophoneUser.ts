import { useRoute } from "@react-navigation/native";
import { useEffect, useState } from "react";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { appState } from "@/services/platform/device/appState";
import { platformScheduler as scheduler } from "@/services/platform/scheduler";
import { useNavigation } from "../navigation/useNavigation";
import type { MicrophoneUser, VoicePorts } from "./microphoneUser";
import { presenceOf } from "./presence";
import { tell } from "./voiceNotices";

/**
 * Creates a `MicrophoneUser` for the screen, and makes it release the microphone when the screen is
 * covered, closed or unmounted, or the app leaves the foreground.
 */
export function useMicrophoneUser<User extends MicrophoneUser>(
  create: (ports: VoicePorts) => User,
): { user: User; active: boolean } {
  const navigation = useNavigation();
  const { key } = useRoute();
  const [mounted] = useState(() => createStore<boolean>(() => false));
  const [user] = useState(() =>
    create({
      presence: presenceOf(() => mounted.getState() && navigation.isFocused(), appState, scheduler),
      scheduler,
      tell,
    }),
  );

  useEffect(() => {
    mounted.setState(true);
    const offBlur = navigation.addListener("blur", () => {
      // A screen that was closed may stay mounted while it slides away.
      const covered = navigation.getState().routes.some((route) => route.key === key);
      if (covered) user.leave();
      else user.dispose();
    });
    const offState = appState.onChange((state) => {
      if (state !== "active") user.leave();
    });
    return () => {
      offBlur();
      offState();
      mounted.setState(false);
      user.dispose();
    };
  }, [navigation, key, mounted, user]);

  return { user, active: useStore(user.active) };
}
