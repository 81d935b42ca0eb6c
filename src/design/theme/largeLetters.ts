import { useWindowDimensions } from "react-native";

/**
 * How many times the usual size letters are from which rows give their marks a line of their own. What
 * stands beside a title or within a fixed shape, such as tags, times and counters, grows no further.
 */
export const LARGE_LETTERS = 1.5;

/** Whether the phone's owner has set letters so large. Browsers enlarge the whole page instead. */
export const useLargeLetters = (): boolean => useWindowDimensions().fontScale >= LARGE_LETTERS;

/** The width that holds as many letters as this one does at their usual size. */
export const useLettersWidth = (width: number): number =>
  width * Math.max(1, useWindowDimensions().fontScale);
