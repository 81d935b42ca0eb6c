import { registerRootComponent } from "expo";
import { App } from "./src/App";
// Measures the window before any keyboard has shrunk it, long before a chat asks.
import "./src/design/keyboard/useKeyboardShown";
import { runEffectsInTime } from "./src/common/gestures/effectsInTime";
import { moveRailsByMouse } from "./src/common/gestures/moveRailsByMouse";
import { scrollByKeys } from "./src/common/gestures/scrollByKeys";
import { announcer } from "./src/design/layers/announcer";
import { browserBack } from "./src/design/layers/browserBack";
import { dropStrayClicks } from "./src/design/layers/strayClicks";
import { getLocale, onLocaleChange } from "./src/i18n/locale";
import { openPhoneFrame } from "./src/phoneFrame";
import { handBackConnector } from "./src/services/platform/device/connectorReturn";
import { handBackSignIn } from "./src/services/signin/signInReturn";

/** Screen readers and the choice of Chinese glyphs go by it. */
function nameLanguage() {
  document.documentElement.lang = getLocale();
}

/** A new page gives the focus to the element that holds it, and a screen reader says its name. */
function namePage() {
  document.querySelector("main")?.setAttribute("aria-label", document.title);
}

nameLanguage();
onLocaleChange(nameLanguage);
namePage();
new MutationObserver(namePage).observe(document.head, { childList: true, subtree: true });
const isReturn = handBackSignIn() || handBackConnector();
if (!isReturn && !openPhoneFrame()) {
  runEffectsInTime();
  moveRailsByMouse();
  scrollByKeys();
  dropStrayClicks();
  browserBack.start();
  document.body.append(announcer);
  registerRootComponent(App);
}
