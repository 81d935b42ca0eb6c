/*
 * Shows grouped settings cards with the row forms they can hold: icon, value, subtitle, trailing
 * switch and danger tone. The group headings vary too, with a footer, a trailing note or an
 * action. Presses go to the no-op handler, and the switches are the one part that changes.
 */
import { useState } from "react";
import { View } from "react-native";
import { Switch } from "../../kit/fields/Switch";
import { Group } from "../../kit/lists/Group";
import { Row, RowIcon } from "../../kit/lists/Row";
import { nothing } from "./sampleLayout";

export function SettingsList() {
  // Shared by the Notifications and Web search switches, so flipping either moves both. The text
  // "3 of 5 tools on" is a fixed string and does not follow it.
  const [on, setOn] = useState(true);
  return (
    <View style={{ paddingBottom: 16 }}>
      <Group label="Account" footer="Signed in on this device.">
        <Row icon={<RowIcon name="person" />} title="Your account" onPress={nothing} />
        <Row icon={<RowIcon name="globe" />} title="Language" value="简体中文" onPress={nothing} />
        <Row
          icon={<RowIcon name="bell" />}
          title="Notifications"
          trailing={<Switch value={on} onValueChange={setOn} label="Notifications" />}
        />
        <Row title="Usage priority" sub="Plus models first, then your keys" onPress={nothing} />
        <Row title="Sign out" tone="danger" chevron={false} onPress={nothing} />
      </Group>
      <Group label="Tools" trailing="3 of 5 tools on">
        <Row
          icon={<RowIcon name="search" />}
          title="Web search"
          trailing={<Switch value={on} onValueChange={setOn} label="Web search" />}
        />
      </Group>
      <Group label="Notifications" action={{ label: "Mark all read", onPress: nothing }}>
        <Row title="Session finished" sub="Fix the checkout tests" onPress={nothing} />
      </Group>
      <Group label="Models" action={{ label: "Add models", icon: "plus", onPress: nothing }}>
        <Row title="gpt-5" sub="openai/gpt-5" />
      </Group>
    </View>
  );
}
