import { AFTER_FIRST_UNLOCK, deleteItemAsync, getItemAsync, setItemAsync } from "expo-secure-store";
import type { SecureKeyValue } from "./secureKeyValue";

export const secureStore: SecureKeyValue = {
  get: (key) => getItemAsync(key),
  // A sign-in may be renewed just after an iPhone was locked, when the old one no longer holds.
  set: (key, value) => setItemAsync(key, value, { keychainAccessible: AFTER_FIRST_UNLOCK }),
  delete: (key) => deleteItemAsync(key),
  alone: (work) => work(),
};
