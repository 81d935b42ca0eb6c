/*
 * Shows the kit's button in its variants, grouped as they might stand in the app: alone, paired in
 * a row, wrapped side by side, and at block width. The presses do nothing.
 */
import { Button } from "../../kit/buttons/Button";
import { ButtonRow } from "../../kit/buttons/ButtonRow";
import { nothing, Padded, RowWrap } from "./sampleLayout";

/**
 * `block` is both a variant and a separate flag. The flag is combined with other variants here, so
 * "filled" or "danger" keeps its look. The disabled pair comes last and needs no `onPress`.
 */
export const Buttons = () => (
  <Padded>
    <Button title="Continue" onPress={nothing} />
    <ButtonRow>
      <Button title="Deny" variant="secondary" onPress={nothing} />
      <Button title="Approve" variant="filled" onPress={nothing} />
    </ButtonRow>
    <RowWrap>
      <Button title="Add a source" variant="pill" onPress={nothing} />
      <Button title="Connect" variant="small" onPress={nothing} />
      <Button title="Edit photo" variant="outline" onPress={nothing} />
    </RowWrap>
    <RowWrap>
      <Button title="Create" variant="nav" onPress={nothing} />
      <Button title="Always allow" variant="link" onPress={nothing} />
    </RowWrap>
    <Button title="Remove device" variant="danger" onPress={nothing} />
    <Button title="Start the computer" variant="block" onPress={nothing} />
    <Button title="Continue" variant="filled" block onPress={nothing} />
    <Button title="Not now" variant="secondary" block onPress={nothing} />
    <Button title="Other ways" variant="outline" block onPress={nothing} />
    <Button title="Delete account" variant="danger" block onPress={nothing} />
    <ButtonRow>
      <Button title="Disabled" disabled />
      <Button title="Disabled" variant="secondary" disabled />
    </ButtonRow>
  </Padded>
);
