import { registerRootComponent } from "expo";
import { App } from "./src/App";
import { openPhoneFrame } from "./src/phoneFrame";

if (!openPhoneFrame()) registerRootComponent(App);
