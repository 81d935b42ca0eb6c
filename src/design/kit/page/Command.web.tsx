import { Text } from "react-native";
import { HIDDEN, UNKNOWN } from "@/core/invisible";
import { browserStyle } from "../browserStyle";
import { OPTION_STARTS } from "./optionStarts";

type Props = { children: string };

/** As on phones, but by styles alone: whatever is copied in a browser goes into a shell as it is. */
export function Command({ children }: Props) {
  return (
    <Text {...LEFT_TO_RIGHT}>
      {children
        .replace(HIDDEN, UNKNOWN)
        .split(OPTION_STARTS)
        .map((part, at) =>
          at % 2 === 0 ? (
            part
          ) : (
            // biome-ignore lint/suspicious/noArrayIndexKey: the parts have nothing else to tell them apart.
            <Text key={at} style={unbroken}>
              {part}
            </Text>
          ),
        )}
    </Text>
  );
}

/** An attribute of HTML that React Native's types lack. It holds for each line of the text. */
const LEFT_TO_RIGHT: object = { dir: "ltr" };

const unbroken = browserStyle({ whiteSpace: "nowrap" });
