/*
 * Shows the plain list look. The variant is passed to the group and again to both rows, since each
 * takes it as its own prop.
 */
import { View } from "react-native";
import { Group } from "../../kit/lists/Group";
import { Row } from "../../kit/lists/Row";
import { nothing } from "./sampleLayout";

export const PlainList = () => (
  <View style={{ paddingBottom: 12 }}>
    <Group variant="plain" label="MACHINES">
      <Row variant="plain" title="Studio laptop" value="Online" onPress={nothing} />
      <Row variant="plain" title="Cloud computer" value="Sleeping" onPress={nothing} />
    </Group>
  </View>
);
