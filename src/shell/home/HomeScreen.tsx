import { useState } from "react";
import { useNavigation } from "@/common/navigation/useNavigation";
import { DrawerMenu } from "../drawer/DrawerMenu";
import { drawerNav } from "../drawer/drawerNav";
import { PushDrawer } from "../drawer/PushDrawer";
import { HomePage } from "./HomePage";

/** Where somebody lands who signs in: the page, with the app's menu beneath it. */
export function HomeScreen() {
  const navigation = useNavigation();
  const [menuOpen, setMenuOpen] = useState(false);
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
      <HomePage onMenu={() => setMenuOpen(true)} />
    </PushDrawer>
  );
}
