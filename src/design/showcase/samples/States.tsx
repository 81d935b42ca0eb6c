/*
 * Shows one empty state and two error states. The bare icon prop passes true, while the offline
 * sample names "wifiOff" instead; both error samples supply a retry handler.
 */
import { View } from "react-native";
import { StateView } from "../../kit/status/StateView";
import { nothing } from "./sampleLayout";

export const States = () => (
  <View style={{ paddingBottom: 20 }}>
    <StateView state="empty" icon title="No notifications" empty="You're all caught up." />
    <StateView
      state="error"
      icon
      title="Couldn't load"
      error="Check your connection and try again."
      onRetry={nothing}
    />
    <StateView
      state="error"
      icon="wifiOff"
      title="You're offline"
      error="Reconnect to load this page."
      onRetry={nothing}
    />
  </View>
);
