import { use } from "react";
import { View } from "react-native";
import { GroupName, type NamedGroupView } from "./namedGroupProps";

/**
 * An iPhone never says the name of a group, and Android stops at it as if it were one more text. So the
 * buttons and fields of the group say it, after their own.
 */
export const NamedGroup: NamedGroupView = ({ name, ...props }) => {
  const outer = use(GroupName);
  return (
    <GroupName value={name ?? outer}>
      <View {...props} />
    </GroupName>
  );
};
