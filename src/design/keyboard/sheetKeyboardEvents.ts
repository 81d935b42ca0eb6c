import type { KeyboardEventName } from "react-native";

type SheetKeyboardEvent = {
  name: KeyboardEventName;
  /** The keyboard goes away. */
  hidden: boolean;
  /** Comes before the keyboard moves, so that the page can move along. */
  animate: boolean;
};

const IOS: SheetKeyboardEvent[] = [
  { name: "keyboardWillShow", hidden: false, animate: true },
  { name: "keyboardDidShow", hidden: false, animate: false },
  { name: "keyboardWillHide", hidden: true, animate: true },
];

/** Android tells only of what has happened. */
const ANDROID: SheetKeyboardEvent[] = [
  { name: "keyboardDidShow", hidden: false, animate: false },
  { name: "keyboardDidHide", hidden: true, animate: false },
];

/** What a sheet or page follows to stay above the keyboard; nothing in a browser, which makes room itself. */
export const sheetKeyboardEvents = (os: string): readonly SheetKeyboardEvent[] => {
  if (os === "web") return [];
  return os === "ios" ? IOS : ANDROID;
};
