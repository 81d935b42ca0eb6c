import { memo } from "react";
import { StyleSheet, Text, View } from "react-native";
import { dispAddr } from "@/common/format/dispAddr";
import { useOpenOutside } from "@/common/load/useOpenOutside";
import type { PreviewPort } from "@/core/contract/preview";
import {
  Button,
  boxStyle,
  Icon,
  NamedGroup,
  pick,
  SplitLine,
  textStyle,
  useSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { InlineIconButton } from "../../parts/InlineIconButton";
import { outlined } from "../../parts/outlined";
import { chatErrorText } from "../../session/chatErrorText";
import { useChatActions } from "../chatActions";

/** Something that the session's computer serves, to look at here or in the browser. */
export const PreviewCard = memo(function PreviewCard({ port }: { port: PreviewPort }) {
  const theme = useTheme();
  const { t, tf } = useT();
  const { api } = useServices();
  const { openPreview } = useChatActions();
  const { root, parts } = pick(useSpec("preview-card"));
  const { icon, text, title, sub, button, close, closeIcon } = parts;
  const { color } = theme;
  const address = `http://localhost:${port.port}/`;
  const name = port.name || port.process || tf("Port {n}", { n: port.port });

  const { run: openOutside } = useOpenOutside(
    async () => {
      const site = { project_id: port.project_id ?? "", port: port.port, frame: false };
      return (await api.call("preview.OpenSite", site)).url;
    },
    { failed: chatErrorText },
  );
  return (
    <NamedGroup name={name} style={[styles.card, outlined(root, theme), { minHeight: root.h }]}>
      <Icon name="globe" size={icon?.icon?.size} color={color.textSecondary} />
      <SplitLine
        start={
          <View style={boxStyle(text, theme)}>
            <Text numberOfLines={1} style={textStyle(title?.text, theme)}>
              {name}
            </Text>
            <Text numberOfLines={1} style={textStyle(sub?.text, theme)}>
              {dispAddr(address)}
            </Text>
          </View>
        }
      >
        <Button
          variant="secondary"
          title={t("Preview")}
          icon={
            <Icon
              name="play"
              size={11}
              color={theme.resolve(button?.text?.color) ?? color.textPrimary}
            />
          }
          onPress={() => openPreview(address)}
          style={boxStyle(button, theme, { size: "h" })}
        />
        <InlineIconButton
          icon="safari"
          label={tf("Open in {browser}", { browser: "Chrome" })}
          onPress={openOutside}
          size={close?.h}
          radius={typeof close?.radius === "number" ? close.radius : undefined}
          iconSize={closeIcon?.icon?.size}
          color={color.textTertiary}
        />
      </SplitLine>
    </NamedGroup>
  );
});

const styles = StyleSheet.create({
  card: { flexDirection: "row", alignItems: "center" },
});
