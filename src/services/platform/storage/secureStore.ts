import { deleteItemAsync, getItemAsync, setItemAsync } from "expo-secure-store";
import type { SecureKeyValue } from "./secureKeyValue";

export const secureStore: SecureKeyValue = {
  get: (key) => getItemAsync(key),
  set: (key, value) => setItemAsync(key, value),
  delete: (key) => deleteItemAsync(key),
  alone: (work) => work(),
};
