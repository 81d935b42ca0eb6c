import { type NativeModules, silent } from "../nativeSide";

/** Pages inside the app. The view is there, but never loads one. */
export const webView = (): NativeModules => ({
  RNCWebViewModule: {
    ...silent("shouldStartLoadWithLockIdentifier"),
    isFileUploadSupported: async () => true,
  },
});
