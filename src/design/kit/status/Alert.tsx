import { type Ref, useEffect } from "react";
import { View, type ViewProps } from "react-native";
import { announceAlert } from "../../layers/announceAlert";

export type AlertProps = Omit<ViewProps, "role"> & {
  /**
   * The words that it shows, its lines one below the other. Null if whoever raised the alert has them said:
   * on a phone a toast mounts anew whenever another layer comes to the top.
   */
  says: string | null;
  ref?: Ref<View>;
};

/** What is to be heard as soon as it shows, and again when its words change. */
export function Alert({ says, ...view }: AlertProps) {
  useEffect(() => {
    if (says) announceAlert(says);
  }, [says]);
  return <View {...view} role="alert" />;
}
