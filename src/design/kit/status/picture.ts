import { Platform } from "react-native";

/**
 * Spread into a view that says something by what it draws, such as a ring or a tick, so that it is said.
 * In a row that is pressed as a whole it joins the row's name. A picture with texts in it stands by
 * itself, and takes `accessible` as well: TalkBack would also read each of them.
 */
export const picture = (label: string, role: "img" | "progressbar" = "img") =>
  ({
    role,
    "aria-label": label,
    // VoiceOver stops at nothing else. TalkBack finds a label by itself, and would take the picture out
    // of its row.
    accessible: Platform.OS === "ios",
    // Else React Native may leave the view out, and the label with it.
    collapsable: false,
  }) as const;
