/*
 * Shows the chosen provider and as much of its connection as the user needs to see. A known
 * provider gets a one-line summary until its connection is edited, while a custom one has its
 * name, address and interface open from the start. Choosing happens on the KeyProvider page; the
 * other changes go straight to `editing`.
 */
import { Text } from "react-native";
import { useNavigation } from "@/common/navigation/useNavigation";
import { TrailingLink } from "@/common/views/rowParts";
import { FieldRow, Group, Row, useTheme } from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { SelectMenu } from "../../kit/SelectMenu";
import { hostOf, keyProviderMark } from "../keyProviders";
import { SourceLogo } from "../views/SourceLogo";
import { CUSTOM, type KeyEditing, type KeyFields } from "./keyEditing";

/**
 * `textKey` marks the labels here, outside any component, and `t` translates them at render, when
 * the language is known.
 */
const FORMATS = [
  { value: "openai", label: textKey("OpenAI compatible") },
  { value: "anthropic", label: textKey("Anthropic compatible") },
] as const;

/** Whose endpoint the key is for, and where that is. */
export function ProviderGroup({ editing, fields }: { editing: KeyEditing; fields: KeyFields }) {
  const { t } = useT();
  const { color } = useTheme();
  const navigation = useNavigation();
  const { provider, address, addressError, editsConnection } = fields;
  const custom = provider === CUSTOM;
  // Undefined both for a custom endpoint and when nothing is chosen yet, so `custom` is still
  // needed to tell the two apart.
  const known = custom ? undefined : provider;
  // With no provider chosen, neither the address fields nor the summary row appear.
  const showsAddress = custom || (!!known && editsConnection);
  const formats = FORMATS.map(({ value, label }) => ({ value, label: t(label) }));

  // The order matters: an address error wins over everything, and a known provider with its
  // connection closed has no footer. The general note is left for open connections and for when no
  // provider is chosen.
  const hint = () => {
    if (addressError) return <Text style={{ color: color.dangerText }}>{t(addressError)}</Text>;
    if (known && !editsConnection) return undefined;
    return t("Radiza Duze needs an Anthropic-compatible endpoint; Codex needs OpenAI-compatible.");
  };
  return (
    <Group label={t("Provider")} footer={hint()}>
      <Row
        icon={<SourceLogo kind="key" mark={keyProviderMark(known?.id)} />}
        title={known?.name ?? (custom ? t("Custom") : t("Choose a provider"))}
        onPress={() => navigation.navigate("KeyProvider")}
      />
      {known && !editsConnection ? (
        <Row
          title={t("Connection")}
          sub={`${hostOf(address)} · ${formats.find(({ value }) => value === fields.format)?.label}`}
          trailing={<TrailingLink title={t("Edit")} onPress={editing.editConnection} />}
        />
      ) : null}
      {custom ? (
        <FieldRow
          label={t("Name")}
          placeholder={t("My provider")}
          value={fields.name}
          onChangeText={editing.setName}
        />
      ) : null}
      {showsAddress ? (
        <FieldRow
          literal
          label="Base URL"
          placeholder="https://…/v1"
          value={address}
          onChangeText={editing.setAddress}
          onLeave={editing.leaveAddress}
        />
      ) : null}
      {showsAddress ? (
        <SelectMenu
          label={t("Interface")}
          value={fields.format}
          options={formats}
          onChange={editing.setFormat}
        />
      ) : null}
    </Group>
  );
}
