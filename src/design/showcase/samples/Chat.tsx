/*
 * Shows a short exchange with an agent: the user's bubble, the answer, and a card that asks before
 * a command is run. The texts are fixed and the buttons do nothing.
 */
import { View } from "react-native";
import { Button } from "../../kit/buttons/Button";
import { ButtonRow } from "../../kit/buttons/ButtonRow";
import { InlineCard } from "../../kit/page/InlineCard";
import { AgentText, UserBubble } from "../../kit/page/messageTexts";
import { nothing, Padded } from "./sampleLayout";

/**
 * The view around the card's buttons takes the free width, so the row can spread over it.
 */
export const Chat = () => (
  <Padded gap={4}>
    <UserBubble>Run the storefront's tests again and fix what fails.</UserBubble>
    <AgentText>
      Two of the checkout tests failed because a restored cart applied its voucher twice. The cart
      now keeps the applied code, and both pass.
    </AgentText>
    <InlineCard name="Run a command?" title="Run a command?" command="npm test -- checkout">
      <View style={{ flex: 1 }}>
        <ButtonRow>
          <Button title="Deny" variant="secondary" onPress={nothing} />
          <Button title="Approve" variant="filled" onPress={nothing} />
        </ButtonRow>
      </View>
    </InlineCard>
  </Padded>
);
