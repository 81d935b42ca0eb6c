import { constants, type NativeModules, silent } from "../nativeSide";

/** Where a development build comes from, as it is told. */
export const BUNDLER = "127.0.0.1:8081";

/** What a development build looks for at its start, and mostly does without. */
export const development = (): NativeModules => ({
  SourceCode: constants({ scriptURL: `http://${BUNDLER}/index.bundle` }),
  DevSettings: silent("addListener", "removeListeners", "addMenuItem", "setIsDebuggingRemotely"),
  DevLoadingView: undefined,
  EXDevLauncher: undefined,
  ExpoGo: undefined,
  ExpoModulesCoreJSLogger: undefined,
  ExpoUpdates: undefined,
  FrameRateLogger: undefined,
  LogBox: undefined,
  NativePerformanceCxx: undefined,
  NativeUnimoduleProxy: undefined,
  ReactDevToolsRuntimeSettingsModule: undefined,
  ReactDevToolsSettingsManager: undefined,
  SettingsManager: { ...constants({ settings: {} }), ...silent("setValues") },
});
