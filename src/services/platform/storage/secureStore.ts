import {
  AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
  deleteItemAsync,
  getItemAsync,
  setItemAsync,
} from "expo-secure-store";
import { Platform } from "react-native";
import type { SecureKeyValue } from "./secureKeyValue";

/**
 * The app must be able to read a sign-in while the iPhone is locked, as it may renew it just then. A backup
 * must not take the sign-in to another iPhone: both would renew it, and the gateway ends it for that.
 */
const RULE = { keychainAccessible: AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY };

/** Android's keystore at times refuses a key that it takes a moment later. */
const readTwice = (key: string) => getItemAsync(key).catch(() => getItemAsync(key));

export const secureStore: SecureKeyValue = {
  get: Platform.OS === "android" ? readTwice : (key) => getItemAsync(key),
  set: (key, value) => setItemAsync(key, value, RULE),
  delete: (key) => deleteItemAsync(key),
  onOtherWindow() {},
  alone: (work) => work(),
};
