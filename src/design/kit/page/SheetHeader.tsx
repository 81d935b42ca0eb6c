import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useT } from "@/i18n/useT";
import { Close } from "../../icons/glyphs";
import type { SpecBox } from "../../spec/specBox";
import type { VariantOf } from "../../spec/specNames";
import { boxStyle, pick, textStyle } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { alpha } from "../../theme/colorMath";
import { LARGE_LETTERS, useLargeLetters } from "../../theme/largeLetters";
import { sheetHeaderLayout } from "../../theme/skinLooks";
import { useTheme } from "../../theme/useTheme";
import { IconButton } from "../buttons/IconButton";
import { Pressable } from "../buttons/Pressable";
import { roundRipple, touchSlop } from "../buttons/rippleOf";

export type SheetHeaderProps = {
  title?: string;
  titleIcon?: ReactNode;
  /** Gives the title a second line, where it may not be cut. */
  wraps?: boolean;
  /** Without it there is no close button. */
  onClose?: () => void;
  /** A round button, usually the back button. */
  left?: ReactNode;
  right?: ReactNode;
  grabber?: boolean;
};

const gapOf = (box: SpecBox | undefined) => (typeof box?.gap === "number" ? box.gap : 6);

export function SheetHeader({ grabber = true, ...props }: SheetHeaderProps) {
  const theme = useTheme();
  const { parts } = pick(useSpec("sheet"), "large");
  const bar = grabber ? parts.grabber : undefined;
  const Row = theme.skin === "ios" ? CentredRow : LeadingRow;
  return (
    <View>
      {bar ? (
        <View
          style={[styles.grabber, { marginTop: bar.y }, boxStyle(bar, theme, { size: true })]}
        />
      ) : null}
      <Row {...props} parts={parts} />
    </View>
  );
}

type RowProps = Omit<SheetHeaderProps, "grabber"> & { parts: VariantOf<"sheet">["parts"] };

/** In the ios skin: the title in the middle, the close button on the left. */
function CentredRow({ onClose, left, right, parts, ...title }: RowProps) {
  const theme = useTheme();
  const { t } = useT();
  const { closeIcon } = sheetHeaderLayout(theme.skin);
  const close = onClose ? (
    <IconButton
      label={t("Close")}
      onPress={onClose}
      icon={<Close size={closeIcon} color={theme.color.textHeading} />}
    />
  ) : null;
  return (
    <View style={[styles.row, boxStyle(parts.header, theme), { minHeight: parts.header?.h }]}>
      <View style={styles.start}>{left ?? close}</View>
      <Title {...title} part={parts.title} />
      <View style={styles.end}>{right}</View>
    </View>
  );
}

/** In the android skin: the title first, the close button last. */
function LeadingRow({ onClose, left, right, parts, ...title }: RowProps) {
  const theme = useTheme();
  const button = pick(useSpec("icon-button"));
  const gap = gapOf(parts.header);
  // Lines the glyph of a round button up with the text below the header.
  const overhang = ((button.root.w ?? 0) - (button.parts.icon?.w ?? 0)) / 2;
  return (
    <View style={[styles.row, boxStyle(parts.header, theme), { minHeight: parts.header?.h, gap }]}>
      {left ? <View style={{ marginLeft: -overhang, marginRight: -gap }}>{left}</View> : null}
      <View style={styles.leading}>
        <Title {...title} part={parts.title} />
      </View>
      {right}
      {onClose ? <RoundClose onPress={onClose} box={parts.close} /> : null}
    </View>
  );
}

type TitleProps = Pick<SheetHeaderProps, "title" | "titleIcon" | "wraps"> & { part?: SpecBox };

function Title({ title, titleIcon, wraps, part }: TitleProps) {
  const theme = useTheme();
  const large = useLargeLetters();
  if (!title) return null;
  return (
    <View style={[styles.title, wraps && styles.wrapping, { gap: gapOf(part) }]}>
      {titleIcon}
      <Text
        role="heading"
        numberOfLines={wraps || large ? 2 : 1}
        maxFontSizeMultiplier={LARGE_LETTERS}
        style={[styles.shrink, textStyle(part?.text, theme)]}
      >
        {title}
      </Text>
    </View>
  );
}

function RoundClose({ onPress, box }: { onPress: () => void; box?: SpecBox }) {
  const theme = useTheme();
  const { t } = useT();
  const { textPrimary, textHeading } = theme.color;
  const width = box?.w ?? 48;
  const height = box?.h ?? 48;
  return (
    <Pressable
      role="button"
      aria-label={t("Close")}
      onPress={onPress}
      ripple={roundRipple(theme, width, "strong")}
      hitSlop={touchSlop(theme, { w: width, h: height })}
      style={[
        styles.close,
        { width, height, borderRadius: width / 2, backgroundColor: alpha(textPrimary, 0.1) },
      ]}
    >
      <Close size={sheetHeaderLayout(theme.skin).closeIcon} color={textHeading} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  grabber: { alignSelf: "center" },
  row: { flexDirection: "row", alignItems: "center" },
  start: { flex: 1, alignItems: "flex-start" },
  end: { flex: 1, flexDirection: "row", justifyContent: "flex-end" },
  leading: { flex: 1 },
  title: { flexDirection: "row", alignItems: "center", flexShrink: 1 },
  // Two lines alone would fill the header.
  wrapping: { marginVertical: 8 },
  shrink: { flexShrink: 1 },
  close: { alignItems: "center", justifyContent: "center" },
});
