import { registerRootComponent } from "expo";
import { featureFlags } from "react-native-screens";
import { App } from "./src/App";

// On Android react-native-screens would forget where its screens stand when the phone was turned while
// another one lay above, and their rows would take no press (its issues 4289 and 4551).
featureFlags.experiment.androidResetScreenShadowStateOnOrientationChangeEnabled = false;
registerRootComponent(App);
