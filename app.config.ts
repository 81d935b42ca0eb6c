import type { ExpoConfig } from "expo/config";
import {
  AndroidConfig,
  type ConfigPlugin,
  withAndroidStyles,
  withGradleProperties,
} from "expo/config-plugins";

const microphonePermission = "Corvane uses the microphone when you dictate or record a message.";

/**
 * Apple's word for where an iPhone gets its pushes from. The app tells the service the same
 * (`src/config/apnsEnvironment.ts`), or none would arrive.
 */
function pushMode(): "development" | "production" {
  const named = process.env.EXPO_PUBLIC_APNS_ENVIRONMENT?.trim();
  if (named === "production") return "production";
  return named === "sandbox" || process.env.NODE_ENV === "development"
    ? "development"
    : "production";
}

const version: string = process.env.EXPO_PUBLIC_APP_VERSION?.trim() || "0.1.13";
const [major = 0, minor = 0, patch = 0] = version
  .split(".")
  .map((part) => Number.parseInt(part, 10));
/** The stores take a release only under a higher number than the last. */
const release = major * 1_000_000 + minor * 1000 + patch;

/** Names and ids are repeated from `src/config/brand.ts`; `brand.test.ts` holds the two together. */
const config: ExpoConfig = {
  name: "Corvane",
  slug: "corvane-cloud-mobile",
  scheme: "corvane",
  version,
  // The navigator keeps the screens upright; pictures turn with the phone.
  orientation: "default",
  icon: "./assets/icon.png",
  ios: {
    bundleIdentifier: "com.corvane.cloud.ios",
    buildNumber: String(release),
    // The app encrypts by the system's own means alone, which spares each build Apple's question.
    config: { usesNonExemptEncryption: false },
    supportsTablet: false,
    icon: "./assets/icon-ios.png",
    // Android follows the device without being told.
    userInterfaceStyle: "automatic",
    infoPlist: {
      // The menu of a picture in a web page offers to save it.
      NSPhotoLibraryAddUsageDescription:
        "Corvane saves pictures to your photos when you ask for it.",
      // Each screen names the look of time and battery above it.
      UIViewControllerBasedStatusBarAppearance: true,
    },
  },
  android: {
    package: "com.corvane.cloud.android",
    versionCode: release,
    // A sign-in in the browser returns to it.
    scheme: "com.corvane.cloud.android",
    adaptiveIcon: {
      foregroundImage: "./assets/icon-mark.png",
      monochromeImage: "./assets/icon-mark.png",
      backgroundColor: "#1C396B",
    },
    // Expo's template asks for them, the app never does. Writing to the storage isn't among them:
    // up to Android 9 the camera won't open without it.
    blockedPermissions: [
      "android.permission.READ_EXTERNAL_STORAGE",
      "android.permission.SYSTEM_ALERT_WINDOW",
    ],
  },
  // An iPhone asks for each permission with a text of ours; the English ones are with the plugins.
  locales: {
    "zh-Hans": {
      ios: {
        NSCameraUsageDescription: "Corvane 使用相机拍摄你要发给 Agent 的照片。",
        NSMicrophoneUsageDescription: "Corvane 在你语音输入或录音时使用麦克风。",
        NSPhotoLibraryAddUsageDescription: "Corvane 在你选择保存时把图片存入你的照片图库。",
        NSPhotoLibraryUsageDescription: "Corvane 打开你的照片图库，以便你把照片发给 Agent。",
        NSSpeechRecognitionUsageDescription: "Corvane 把你说的话转成消息文字。",
      },
    },
  },
  web: { bundler: "metro", output: "single", favicon: "./assets/favicon.png" },
  plugins: [
    "expo-asset",
    // An app built with Xcode 27 ends at its launch without scenes, and Expo 57 makes none unless asked.
    ["expo-build-properties", { ios: { enableSceneSupport: true } }],
    "expo-document-picker",
    // The app plays nothing, and lets go of the microphone in the background.
    ["expo-audio", { microphonePermission, enableBackgroundPlayback: false }],
    "expo-font",
    [
      "expo-image-picker",
      {
        cameraPermission: "Corvane uses the camera to take photos that you send to the agent.",
        photosPermission: "Corvane opens your photos so that you can send some to the agent.",
      },
    ],
    [
      "expo-localization",
      {
        // So that the system's own menus and dialogs in the app speak Chinese too.
        supportedLocales: { ios: ["en", "zh-Hans"] },
        // Android makes the app's window anew in another language, and the app asks for it then.
        allowDynamicLocaleChangesAndroid: false,
      },
    ],
    ["expo-notifications", { mode: pushMode() }],
    ["expo-secure-store", { faceIDPermission: false }],
    [
      "expo-speech-recognition",
      {
        microphonePermission,
        speechRecognitionPermission: "Corvane turns what you dictate into the text of a message.",
      },
    ],
    [
      "expo-splash-screen",
      {
        image: "./assets/icon.png",
        imageWidth: 96,
        // The canvas of the theme that a first start has.
        backgroundColor: "#ffffff",
        dark: { image: "./assets/icon.png", backgroundColor: "#191b20" },
      },
    ],
    "expo-sqlite",
  ],
  experiments: { reactCompiler: true },
};

/** A release's lint needs more room for classes than the 512 MB of Expo's template. */
const withRoomForLint: ConfigPlugin = (app) =>
  withGradleProperties(app, (file) => {
    AndroidConfig.BuildProperties.updateAndroidBuildProperty(
      file.modResults,
      "org.gradle.jvmargs",
      "-Xmx4096m -XX:MaxMetaspaceSize=1024m",
    );
    return file;
  });

/** How Android draws all views of a kind. */
const viewStyles = [
  {
    kind: "android:textViewStyle",
    style: { name: "AppText", parent: "@android:style/Widget.TextView" },
    // From Android 15 on a text breaks its lines by the drawn edges of the letters, while React Native
    // measures it by their widths: with some makers' fonts the last word got a line that had no room
    // (its issue 53286).
    items: [{ name: "android:useBoundsForWidth", value: "false", targetApi: "35" }],
  },
  {
    kind: "toolbarStyle",
    style: { name: "AppToolbar", parent: "Widget.AppCompat.Toolbar" },
    items: [
      // At both ends: buttons in a header have room of their own around their glyphs.
      { name: "contentInsetStart", value: "4dp" },
      // The title begins where the way back ends.
      { name: "contentInsetStartWithNavigation", value: "56dp" },
      { name: "titleMarginStart", value: "0dp" },
    ],
  },
];

const withViewStyles: ConfigPlugin = (app) =>
  withAndroidStyles(app, (file) => {
    const { assignStylesValue, getAppThemeGroup } = AndroidConfig.Styles;
    for (const { kind, style, items } of viewStyles) {
      for (const item of items) {
        // Without a parent the style would get Expo's own, a whole theme.
        assignStylesValue(file.modResults, { add: true, parent: style, ...item });
      }
      assignStylesValue(file.modResults, {
        add: true,
        parent: getAppThemeGroup(),
        name: kind,
        value: `@style/${style.name}`,
      });
    }
    return file;
  });

export default withViewStyles(withRoomForLint(config));
