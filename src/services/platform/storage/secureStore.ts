import {
  AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
  deleteItemAsync,
  getItemAsync,
  setItemAsync,
} from "expo-secure-store";
import { Platform } from "react-native";
import type { SecureKeyValue } from "./secureKeyValue";

/**
 * A sign-in may be renewed just after an iPhone was locked. On another iPhone, which a backup would
 * take it to, it would be renewed twice, and the gateway ends such a sign-in.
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
