import { useEffect, useRef, useState } from "react";
import type { View } from "react-native";
import { useNavigation } from "@/common/navigation/useNavigation";
import { focusReader } from "@/design";
import { DrawerMenu } from "../drawer/DrawerMenu";
import { drawerNav } from "../drawer/drawerNav";
import { PushDrawer } from "../drawer/PushDrawer";
import { HomePage } from "./HomePage";

/** Where somebody lands who signs in: the page, with the app's menu beneath it. */
export function HomeScreen() {
  const navigation = useNavigation();
  const [menuOpen, setMenuOpen] = useState(false);
  const menuButton = useRef<View>(null);
  useEffect(() => {
    if (!menuOpen) return;
    return () => {
      if (navigation.isFocused()) focusReader(menuButton.current);
    };
  }, [menuOpen, navigation]);
  const nav = drawerNav(navigation, (next) => {
    setMenuOpen(false);
    next();
  });
  return (
    <PushDrawer
      open={menuOpen}
      onOpenChange={setMenuOpen}
      sidebar={<DrawerMenu nav={nav} current="home" />}
    >
      <HomePage menuButtonRef={menuButton} onMenu={() => setMenuOpen(true)} />
    </PushDrawer>
  );
}
