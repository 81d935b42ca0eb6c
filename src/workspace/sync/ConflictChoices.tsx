import { StyleSheet, Text, View } from "react-native";
import type { ConflictChoice, SyncConflict } from "@/core/contract/sync";
import {
  Button,
  Caption,
  Check,
  Icon,
  type IconName,
  Mono,
  Pressable,
  SegmentedControl,
  useMetrics,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { baseName } from "./conflictPicks";

type ConflictChoicesProps = {
  conflict: SyncConflict;
  /** The name of the computer. */
  device: string;
  picked?: ConflictChoice;
  onPick: (choice: ConflictChoice) => void;
};

/** One file, and the choice between its versions. */
export function ConflictChoices({ conflict, device, picked, onPick }: ConflictChoicesProps) {
  const { color } = useTheme();
  const { gap, rowX } = useMetrics();
  const { t, tf } = useT();
  const { path = "", copy_path = "", copy_side, is_binary } = conflict;
  const kept = tf("Kept as {name}", { name: baseName(copy_path) });
  const both = picked === "keep_both";
  return (
    <View style={{ gap }}>
      <View style={{ paddingHorizontal: rowX }}>
        <Mono tone="secondary" lines={3}>
          {path}
        </Mono>
      </View>
      <View role="radiogroup" aria-label={path} style={{ gap }}>
        <ConflictSide
          icon="laptop"
          title={device}
          meta={copy_side === "local" ? kept : t("Version on this computer")}
          on={both || picked === "keep_local"}
          onPress={() => onPick("keep_local")}
        />
        <ConflictSide
          icon="cloud"
          title={t("Cloud")}
          meta={copy_side === "cloud" ? kept : t("Version on the cloud computer")}
          on={both || picked === "keep_cloud"}
          onPress={() => onPick("keep_cloud")}
        />
      </View>
      <SegmentedControl
        label={path}
        items={[
          { value: "keep_local", label: device },
          { value: "keep_cloud", label: t("Cloud") },
          { value: "keep_both", label: t("Both") },
        ]}
        value={picked}
        onChange={onPick}
      />
      <View style={styles.merge}>
        <Button
          variant="link"
          size="small"
          title={t("Merge with AI")}
          icon={<Icon name="sparkle" size={16} color={color.textTertiary} />}
          disabled
        />
        <Caption center>
          {is_binary ? t("Binary files can’t be merged") : t("Not available yet")}
        </Caption>
      </View>
    </View>
  );
}

type ConflictSideProps = {
  icon: IconName;
  title: string;
  meta: string;
  on: boolean;
  onPress: () => void;
};

/** The version of one side, as a card to choose. */
export function ConflictSide({ icon, title, meta, on, onPress }: ConflictSideProps) {
  const { color, fonts, type } = useTheme();
  const { cardPad, cardRadius } = useMetrics();
  return (
    <Pressable
      role="radio"
      aria-label={`${title}, ${meta}`}
      aria-checked={on}
      onPress={onPress}
      style={[
        styles.side,
        {
          padding: cardPad,
          borderRadius: cardRadius,
          borderColor: on ? color.accent : color.border,
          backgroundColor: on ? color.fillHover : color.surface,
        },
      ]}
    >
      <Icon name={icon} size={20} color={color.textSecondary} />
      <View style={styles.texts}>
        <Text numberOfLines={1} style={type.rowTitle}>
          {title}
        </Text>
        <Text numberOfLines={1} style={[type.rowSub, { fontFamily: fonts.mono, fontSize: 12 }]}>
          {meta}
        </Text>
      </View>
      {on ? <Check size={18} color={color.accentText} /> : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  side: { flexDirection: "row", alignItems: "center", gap: 12, borderWidth: 1.5 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  merge: { alignItems: "center" },
});
