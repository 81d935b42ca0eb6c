import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useAction } from "@/common/load/useAction";
import { TrailingLink } from "@/common/views/rowParts";
import {
  boxStyle,
  Group,
  Icon,
  type IconName,
  Input,
  LITERAL,
  Pressable,
  pick,
  roundRipple,
  side,
  touchSlop,
  useSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import type { KeyEditing } from "./keyEditing";

type SecretGroupProps = {
  editing: KeyEditing;
  secret: string;
  /** The stored key, as far as it may be shown. */
  masked?: string;
};

/** The field for the key itself. A stored key stays while it is empty. */
export function SecretGroup({ editing, secret, masked }: SecretGroupProps) {
  const { t, tf } = useT();
  const theme = useTheme();
  const { platform } = useServices();
  const [shown, setShown] = useState(false);
  const { root } = pick(useSpec("list-row"));

  const paste = useAction(
    async () => {
      const text = (await platform.clipboard.readText()).trim();
      if (text) editing.onSecret(text, true);
    },
    { failed: t("Couldn’t read the clipboard") },
  );

  return (
    <Group
      label={t("API key")}
      footer={
        masked
          ? tf("Saved as {masked}. Leave empty to keep it.", { masked })
          : t("Paste a key and its models load automatically.")
      }
    >
      <View style={[styles.row, boxStyle(root, theme), styles.flush, { minHeight: root.h }]}>
        <Input
          {...LITERAL}
          // No browser or password manager is to keep it.
          autoComplete="off"
          importantForAutofill="no"
          aria-label={t("API key")}
          placeholder={masked ?? t("Paste your API key")}
          secureTextEntry={!shown}
          value={secret}
          onChangeText={(text) => editing.onSecret(text)}
          style={[
            styles.input,
            {
              fontFamily: theme.fonts.mono,
              color: theme.color.textPrimary,
              paddingTop: side(root.padding, 0),
              paddingBottom: side(root.padding, 2),
            },
          ]}
        />
        {secret ? (
          <RowAction
            icon="eye"
            label={shown ? t("Hide key") : t("Show key")}
            pressed={shown}
            onPress={() => setShown(!shown)}
          />
        ) : (
          <TrailingLink title={t("Paste")} onPress={paste.run} />
        )}
      </View>
    </Group>
  );
}

const ACTION = 36;

type RowActionProps = { icon: IconName; label: string; pressed: boolean; onPress: () => void };

/** A round button at the end of a field, which turns something on and off. */
function RowAction({ icon, label, pressed, onPress }: RowActionProps) {
  const theme = useTheme();
  const { accentText, textSecondary } = theme.color;
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-pressed={pressed}
      onPress={onPress}
      hitSlop={touchSlop(theme, { w: ACTION, h: ACTION })}
      ripple={roundRipple(theme, ACTION)}
      style={styles.action}
    >
      <Icon name={icon} size={20} color={pressed ? accentText : textSecondary} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  // The padding is the input's, so that a press anywhere in the row's height focuses it.
  flush: { paddingTop: 0, paddingBottom: 0 },
  input: { flex: 1, alignSelf: "stretch", fontSize: 15 },
  action: {
    width: ACTION,
    height: ACTION,
    borderRadius: ACTION / 2,
    alignItems: "center",
    justifyContent: "center",
    // The glyph ends where the other rows' values end.
    marginRight: -8,
  },
});
