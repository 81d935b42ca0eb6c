import { registerRootComponent } from "expo";
import { App } from "./src/App";
import { openPhoneFrame } from "./src/phoneFrame";
import { handBackSignIn } from "./src/services/signin/signInReturn";

if (!handBackSignIn() && !openPhoneFrame()) registerRootComponent(App);
