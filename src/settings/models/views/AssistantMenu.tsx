import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { SelectMenu } from "../../kit/SelectMenu";
import { assistantDefault } from "../modelLists";
import { shortName } from "../modelVendors";

/** Stands under every choice of the assistant's model, for `t`. */
export const ASSISTANT_NOTE = textKey(
  "Handles background work outside chats, like resolving merge conflicts and carrying context across chats. A low-cost, fast model is picked by default.",
);

/** As many characters as the menu has room for in a narrow window. */
const LONGEST = 24;

/** Too long a text is cut at its end, where models differ, so such an id goes without its path. */
function labelOf(model: string, note: string): string {
  const whole = model + note;
  return whole.length > LONGEST && model.includes("/") ? `…/${shortName(model)}${note}` : whole;
}

type AssistantMenuProps = {
  models: readonly string[];
  /** The user's choice; without one the default is shown. */
  chosen?: string;
  onChange: (model: string) => void;
};

/** The row that chooses the model for the work outside chats. */
export function AssistantMenu({ models, chosen, onChange }: AssistantMenuProps) {
  const { t } = useT();
  const usual = assistantDefault(models);
  const options = models.map((value) => ({
    value,
    label: labelOf(value, value === usual ? ` · ${t("Default")}` : ""),
  }));
  return (
    <SelectMenu
      label={t("AI assistant")}
      value={chosen || usual}
      options={options}
      onChange={onChange}
    />
  );
}
