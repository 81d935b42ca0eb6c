import { View } from "react-native";
import { AgentText } from "../../kit/AgentText";
import { Button } from "../../kit/Button";
import { ButtonRow } from "../../kit/ButtonRow";
import { InlineCard } from "../../kit/InlineCard";
import { UserBubble } from "../../kit/UserBubble";
import { nothing, Padded } from "./sampleLayout";

export const Chat = () => (
  <Padded gap={4}>
    <UserBubble>Run the storefront's tests again and fix what fails.</UserBubble>
    <AgentText>
      Two of the checkout tests failed because a restored cart applied its voucher twice. The cart
      now keeps the applied code, and both pass.
    </AgentText>
    <InlineCard title="Run a command?" command="npm test -- checkout">
      <View style={{ flex: 1 }}>
        <ButtonRow>
          <Button title="Deny" variant="secondary" onPress={nothing} />
          <Button title="Approve" variant="filled" onPress={nothing} />
        </ButtonRow>
      </View>
    </InlineCard>
  </Padded>
);
