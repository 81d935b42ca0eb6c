import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from "react-native";
import { useCall } from "@/common/load/useCall";
import { keepFocus } from "@/common/views/keepFocus";
import type { SlashCommand } from "@/core/contract/slashCommand";
import { Icon, innerRing, Pressable, rippleOf, Spinner, useAnnounced, useTheme } from "@/design";
import { useLocale } from "@/i18n/useLocale";
import { useT } from "@/i18n/useT";
import { pressedBg } from "../parts/pressedBg";
import { filterSlash, slashInsert, slashReason, slashSource } from "./slashRules";

/** Of the window's height. */
const HIGHEST = 0.36;

type Picks = {
  /** Takes what is to be written. */
  onPick: (text: string) => void;
};

/** The commands of a session whose names hold the query. */
export function SlashCommands({
  sessionId,
  query,
  onPick,
}: Picks & { sessionId: string; query: string }) {
  const { color } = useTheme();
  const { t } = useT();
  const { height } = useWindowDimensions();
  const lang = useLocale() === "zh-CN" ? "zh" : "en";
  const { data, error } = useCall("session.ListSlashCommands", { session_id: sessionId, lang });
  const found = filterSlash(data?.commands ?? [], query);
  return (
    <View
      style={[styles.box, { backgroundColor: color.surface, borderColor: color.borderStrong }]}
      {...keepFocus}
    >
      {found.length > 0 ? (
        <ScrollView
          role="list"
          aria-label={t("Slash commands")}
          keyboardShouldPersistTaps="always"
          style={{ maxHeight: height * HIGHEST }}
        >
          {found.map((command) => (
            <CommandRow key={keyOf(command)} command={command} onPick={onPick} />
          ))}
        </ScrollView>
      ) : (
        <NoRows failed={error !== undefined} loaded={data !== undefined} />
      )}
    </View>
  );
}

const keyOf = ({ source, source_machine_id = "", name }: SlashCommand) =>
  `${source}:${source_machine_id}:${name}`;

function NoRows({ failed, loaded }: { failed: boolean; loaded: boolean }) {
  const { metrics, type } = useTheme();
  const { t } = useT();
  const outcome =
    (loaded || failed) && t(loaded ? "No matching commands" : "Couldn’t load commands");
  useAnnounced(outcome);
  return (
    <View style={[styles.line, { minHeight: metrics.hit }]}>
      {outcome ? <Text style={type.rowSub}>{outcome}</Text> : <Spinner />}
    </View>
  );
}

function CommandRow({ command, onPick }: Picks & { command: SlashCommand }) {
  const theme = useTheme();
  const { t } = useT();
  const { color, type, metrics } = theme;
  const { name, args_hint, description, version, available, unavailable_reason } = command;
  const text = slashInsert(command);
  const origin = [version && `v${version}`, t(slashSource(command))].filter(Boolean).join(" · ");
  const detail = available ? origin : t(slashReason(unavailable_reason));
  // The reason beneath stays readable.
  const faded = !available && styles.faded;
  return (
    <View role="listitem">
      <Pressable
        role="button"
        disabled={text === undefined}
        onPress={() => text !== undefined && onPick(text)}
        ripple={rippleOf(theme)}
        style={({ pressed }) => [
          styles.row,
          innerRing,
          { minHeight: metrics.hit },
          pressedBg(theme, pressed),
        ]}
      >
        <View style={faded}>
          <Icon name="code" size={17} color={color.textSecondary} />
        </View>
        <View style={styles.texts}>
          <Text numberOfLines={1} style={[type.rowTitle, styles.name, faded]}>
            {args_hint ? `/${name} ${args_hint}` : `/${name}`}
          </Text>
          <Text numberOfLines={2} style={type.rowSub}>
            {[description, detail].filter(Boolean).join(" · ")}
          </Text>
        </View>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { flexShrink: 1, borderWidth: 1, borderRadius: 18, overflow: "hidden", marginBottom: 8 },
  line: { alignItems: "center", justifyContent: "center", paddingHorizontal: 16 },
  row: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    paddingVertical: 8,
    paddingHorizontal: 16,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontWeight: "600" },
  faded: { opacity: 0.5 },
});
