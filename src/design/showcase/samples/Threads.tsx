/*
 * Shows thread rows in four situations: running with a spinner, waiting for the user, unread, and
 * with no mark. The values are fixed and presses do nothing.
 */
import { View } from "react-native";
import { ThreadRow } from "../../kit/lists/ThreadRow";
import { Spinner } from "../../kit/status/Spinner";
import { nothing } from "./sampleLayout";

export const Threads = () => (
  <View style={{ paddingVertical: 8 }}>
    <ThreadRow title="Fix the checkout tests" time="2m" status={<Spinner />} onPress={nothing} />
    <ThreadRow title="Plan the docs migration" time="1h" needs="Needs you" onPress={nothing} />
    <ThreadRow title="Add a newsletter signup" time="Mon" unread onPress={nothing} />
    <ThreadRow title="Rename the billing module" time="Tue" onPress={nothing} />
  </View>
);
