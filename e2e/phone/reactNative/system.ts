import type { Device } from "../device";
import { INSETS } from "../layout";
import { constants, type NativeModules, type NativeSide, silent } from "../nativeSide";

export const metricsOf = ({ window, fontScale }: Device) => ({
  ...window,
  scale: 2.625,
  fontScale,
});

/** What kind of phone it is, and how it is set. */
export function system({ device, fault }: NativeSide): NativeModules {
  const listening = silent("addListener", "removeListeners");
  const off = (tell: (isOn: boolean) => void) => tell(false);
  const { window } = device;
  const metrics = metricsOf(device);
  const announce = (text: string) => device.announced.push(text);
  return {
    PlatformConstants: constants({
      isTesting: false,
      reactNativeVersion: { major: 0, minor: 86, patch: 3 },
      ...(device.system === "android"
        ? { Version: 36, Release: "16", Model: "Pixel", uiMode: "normal" }
        : { osVersion: "26.0", systemName: "iOS", interfaceIdiom: "phone" }),
    }),
    DeviceInfo: constants({
      Dimensions: { window: metrics, screen: metrics },
      isEdgeToEdge: true,
    }),
    I18nManager: constants({ isRTL: false }),
    RNCSafeAreaContext: constants({
      initialWindowMetrics: { insets: INSETS, frame: { x: 0, y: 0, ...window } },
    }),
    AppState: {
      ...constants({ initialAppState: "active" }),
      ...listening,
      getCurrentAppState: (tell: (state: object) => void) => tell({ app_state: "active" }),
    },
    Appearance: {
      ...listening,
      getColorScheme: () => "light",
      setColorScheme(mode: string) {
        device.systemViews = mode;
      },
    },
    StatusBarManager: {
      ...constants({ HEIGHT: INSETS.top, DEFAULT_BACKGROUND_COLOR: 0 }),
      setStyle(style: string) {
        if (device.system === "ios") fault("On an iPhone only screens set the status bar");
        device.statusBar = style;
      },
      ...silent("setHidden", "setColor", "setTranslucent", "setNetworkActivityIndicatorVisible"),
    },
    AccessibilityInfo: {
      isReduceMotionEnabled: off,
      isTouchExplorationEnabled: off,
      announceForAccessibility: announce,
    },
    AccessibilityManager: {
      getCurrentReduceMotionState: off,
      getCurrentVoiceOverState: off,
      getCurrentPrefersCrossFadeTransitionsState: off,
      announceForAccessibilityWithOptions: announce,
    },
    KeyboardObserver: listening,
    ModalManager: listening,
    // Of react-native-screens and react-native-svg; their views do the work.
    RNSModule: {},
    RNSVGSvgViewModule: {},
    RNSVGRenderableModule: {},
    // The native half of Clerk’s kit, which the app isn’t built with.
    ClerkExpo: undefined,
    SoundManager: silent("playTouchSound"),
    // It knows every flag, and each stands as React Native sets it.
    NativeReactNativeFeatureFlagsCxx: new Proxy({}, { has: () => true }),
  };
}
