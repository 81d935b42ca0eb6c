import { memo } from "react";
import { StyleSheet, View } from "react-native";
import type { Notice } from "@/core/contract/notify";
import { IconBadge, picture, Row, UnreadDot } from "@/design";
import { useLocale } from "@/i18n/useLocale";
import { useT } from "@/i18n/useT";
import { inboxIcon } from "../model/noticeKinds";
import { noticeText } from "../model/noticeList";

const BADGE = 36;

type NoticeRowProps = {
  notice: Notice;
  /** How long ago it was. */
  time: string;
  /** Must stay the same function, or every row would render with each change of one. */
  onPress: (notice: Notice) => void;
};

/** One line of the inbox. */
export const NoticeRow = memo(function NoticeRow({ notice, time, onPress }: NoticeRowProps) {
  const { title, body } = noticeText(notice, useLocale() === "en");
  return (
    <Row
      variant="plain"
      icon={<NoticeGlyph notice={notice} />}
      iconSlot={BADGE}
      title={title}
      strong={!notice.read_at}
      sub={body}
      subLines={2}
      value={time}
      chevron={false}
      onPress={() => onPress(notice)}
    />
  );
});

function NoticeGlyph({ notice: { kind, read_at } }: Pick<NoticeRowProps, "notice">) {
  const { t } = useT();
  return (
    <View>
      <IconBadge {...inboxIcon(kind)} size={BADGE} />
      {read_at ? null : (
        <View {...picture(t("Unread"))} style={styles.dot}>
          <UnreadDot />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  /** In the row's margin, so that every badge stands in one line. */
  dot: { position: "absolute", left: -11, top: 0, bottom: 0, justifyContent: "center" },
});
