import { memo, useState } from "react";
import { ScrollView, StyleSheet, Text, View } from "react-native";
import { useStore } from "zustand";
import { Button, boxStyle, Icon, pick, textStyle, useSpec, useTheme } from "@/design";
import { useServices } from "@/services/useServices";
import { PressRow } from "../../parts/PressRow";
import { useGutter } from "../../parts/useGutter";
import { useChatActions } from "../chatActions";
import type { ResultViewProps } from "../rowProps";
import { hostOf, pullRequestOf } from "./linkNames";
import { ReplyActions } from "./ReplyActions";
import { SourceList } from "./SourceList";
import { SourcesButton } from "./SourcesButton";

/** What a turn leaves behind: changed files, sources, pull requests, and what to do with the answer. */
export const ResultView = memo(function ResultView({ row, summary }: ResultViewProps) {
  const theme = useTheme();
  const { onLink } = useChatActions();
  const gutter = useGutter() ?? 0;
  const [showsSources, setShowsSources] = useState(false);
  // The answer may arrive after its result row, when a gap in the log is filled.
  const forkSeq = useStore(useServices().stores.rows, () => summary().seq);
  const { root } = pick(useSpec("diff-chip"), "list");
  const { files, prLinks, sources = [] } = row;
  const gap = boxStyle({ gap: root.gap }, theme);
  const space = boxStyle({ margin: root.margin }, theme, { margin: true });
  return (
    <>
      {files.length + sources.length > 0 ? (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          // The list's own setting doesn't count for what scrolls within it.
          keyboardShouldPersistTaps="handled"
          style={[space, { marginLeft: -gutter, marginRight: -gutter }]}
          contentContainerStyle={[gap, { paddingHorizontal: gutter }]}
        >
          {files.map((path) => (
            <DiffChip key={path} path={path} />
          ))}
          {sources.length > 0 ? (
            <SourcesButton
              sources={sources}
              open={showsSources}
              onPress={() => setShowsSources(!showsSources)}
            />
          ) : null}
        </ScrollView>
      ) : null}
      {prLinks.length > 0 ? (
        <View style={[styles.links, gap, space]}>
          {prLinks.map((link) => {
            const number = pullRequestOf(link);
            return (
              <Button
                key={link}
                variant="outline"
                style={styles.link}
                icon={<Icon name="github" size={14} color={theme.m3?.primary} />}
                title={number ? `PR #${number}` : hostOf(link)}
                onPress={() => onLink(link)}
              />
            );
          })}
        </View>
      ) : null}
      <ReplyActions getText={() => summary().text} forkSeq={forkSeq} />
      {showsSources ? <SourceList sources={sources} /> : null}
    </>
  );
});

function DiffChip({ path }: { path: string }) {
  const theme = useTheme();
  const { openPanel } = useChatActions();
  const { root, parts } = pick(useSpec("diff-chip"));
  return (
    <PressRow
      label={path}
      onPress={() => openPanel("changes", path)}
      style={[boxStyle(root, theme), { minHeight: root.h }]}
    >
      <Text numberOfLines={1} style={textStyle(parts.name?.text, theme)}>
        {path.slice(path.lastIndexOf("/") + 1)}
      </Text>
    </PressRow>
  );
}

const styles = StyleSheet.create({
  links: { flexDirection: "row", flexWrap: "wrap" },
  // As high as the chips above.
  link: { height: 32, paddingHorizontal: 16 },
});
