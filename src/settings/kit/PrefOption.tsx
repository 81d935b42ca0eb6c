import type { ReactNode } from "react";
import { View } from "react-native";
import { Group, type GroupProps, OptionRow, type OptionRowProps, useTheme } from "@/design";

type PrefGroupProps = Pick<GroupProps, "label" | "footer" | "children"> & {
  /** What the options are about, for screen readers. */
  name: string;
};

/** The options of one setting. */
export const PrefGroup = ({ name, ...group }: PrefGroupProps) => (
  <View role="radiogroup" aria-label={name}>
    <Group {...group} />
  </View>
);

type PrefOptionProps = Omit<OptionRowProps, "leading" | "trailing"> & { icon?: ReactNode };

/** One option; its icon stands where the skin has no mark of choice. */
export function PrefOption({ icon, ...option }: PrefOptionProps) {
  const { skin } = useTheme();
  return (
    <OptionRow {...option} {...(skin === "android" ? { trailing: icon } : { leading: icon })} />
  );
}
