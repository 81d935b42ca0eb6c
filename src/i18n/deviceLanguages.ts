import { getLocales } from "expo-localization";

/** Tags of the languages that the device's owner reads, the most wanted first. */
export const deviceLanguages = (): string[] => getLocales().map(({ languageTag }) => languageTag);
