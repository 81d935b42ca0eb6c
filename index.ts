import { registerRootComponent } from "expo";
import { featureFlags } from "react-native-screens";
import { App } from "./src/App";

const screens = featureFlags.experiment;
// On Android react-native-screens would forget where its screens stand when the phone was turned while
// another one lay above, and their rows would take no press (its issues 4289 and 4551).
screens.androidResetScreenShadowStateOnOrientationChangeEnabled = false;
// On an iPhone it would have React Native mount new views at once while iOS still goes through those of a
// header, and that can end the app (its issue 4483).
screens.synchronousHeaderConfigUpdatesEnabled = false;
screens.synchronousHeaderSubviewUpdatesEnabled = false;
registerRootComponent(App);
