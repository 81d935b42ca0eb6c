import { CommonActions } from "@react-navigation/native";
import { useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { MINUTE, relativeTime, timeText } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import { PullToRefresh } from "@/common/gestures/PullToRefresh";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useNavigation } from "@/common/navigation/useNavigation";
import type { Notice } from "@/core/contract/notify";
import { useShellFeed } from "@/data/feed/useShellFeed";
import {
  Button,
  Caption,
  Group,
  Inset,
  LARGE_LETTERS,
  Screen,
  SegmentedControl,
  Spinner,
  StateView,
  showToast,
  useLargeLetters,
} from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { type InboxFilter, inboxEmptyKey } from "../model/noticeList";
import { inboxTarget, openNoticeTarget } from "../model/noticeTarget";
import { type InboxData, shownNotices } from "./inboxData";
import { NoticeRow } from "./NoticeRow";
import { ReadAllButton } from "./ReadAllButton";
import { useInbox } from "./useInbox";

/** A link hands over a text. */
const isOn = (flag: unknown) => !["", "0", "false", "undefined"].includes(String(flag ?? ""));

/** Everything that the user has been told, and may have missed. */
export function NotificationsScreen({ route }: ScreenProps<"Notifications">) {
  const { t } = useT();
  const large = useLargeLetters();
  const [filter, setFilter] = useState<InboxFilter>(isOn(route.params?.unread) ? "unread" : "all");
  const { data, failed, reload, markRead, more } = useInbox(filter);
  const readAll = async () => {
    if (await markRead({ all: true })) showToast(t("All marked read"));
  };
  return (
    <Screen grouped="plain" refreshControl={<PullToRefresh onRefresh={reload} />}>
      <Inset top>
        <View style={styles.head}>
          <SegmentedControl
            label={t("Filter")}
            itemWidth={large ? LARGE_LETTERS * FILTER_WIDTH : FILTER_WIDTH}
            items={[
              { value: "all", label: t("All") },
              { value: "unread", label: t("Unread") },
            ]}
            value={filter}
            onChange={setFilter}
          />
          <ReadAllButton disabled={!data?.unread} onPress={readAll} />
        </View>
      </Inset>
      {data ? (
        <NoticeList data={data} filter={filter} more={more} onRead={markRead} />
      ) : failed ? (
        <StateView
          state="error"
          title={t("Couldn’t load notifications")}
          error={t("Check your connection and try again.")}
          onRetry={reload}
          icon
        />
      ) : (
        <StateView state="loading" />
      )}
    </Screen>
  );
}

type Inbox = ReturnType<typeof useInbox>;

type NoticeListProps = Pick<Inbox, "more"> & {
  data: InboxData;
  filter: InboxFilter;
  onRead: Inbox["markRead"];
};

function NoticeList({ data, filter, more, onRead }: NoticeListProps) {
  const translator = useT();
  const { t } = translator;
  const { api, runtime } = useServices();
  const { refreshProjects } = useShellFeed();
  const navigation = useNavigation();
  const now = useNow(MINUTE);
  const pressed = useRef<Notice>(undefined);
  const open = (notice: Notice) => {
    pressed.current = notice;
    if (!notice.read_at) void onRead({ notification_ids: [notice.notification_id] });
    const target = inboxTarget(notice);
    if (!target) return;
    void openNoticeTarget(target, {
      api,
      timers: runtime.scheduler,
      navigate: ({ name, params }) => navigation.dispatch(CommonActions.navigate(name, params)),
      isWanted: () => navigation.isFocused() && pressed.current === notice,
      gone: refreshProjects,
    });
  };

  const shown = shownNotices(data, filter);
  // The unread ones of a later page are still to come.
  const hasOthers = more !== undefined && Boolean(data.unread);
  if (shown.length === 0 && !hasOthers) {
    return (
      <StateView
        state="empty"
        title={t(inboxEmptyKey(filter))}
        empty={t("Approvals, finished sessions, schedules and billing updates show up here.")}
        icon="bell"
      />
    );
  }
  return (
    <>
      <Group variant="plain">
        {shown.map((notice) => (
          <NoticeRow
            key={notice.notification_id}
            notice={notice}
            time={timeText(relativeTime(notice.created_at, now), now, translator)}
            onPress={open}
          />
        ))}
      </Group>
      <Inset top>
        {more ? (
          <Button
            block
            variant="secondary"
            title={more.loading ? t("Loading…") : t("Load more")}
            icon={more.loading ? <Spinner /> : undefined}
            disabled={more.loading}
            onPress={more.load}
          />
        ) : filter === "all" ? (
          <Caption center>{t("That’s everything from the last 30 days")}</Caption>
        ) : null}
      </Inset>
    </>
  );
}

const FILTER_WIDTH = 76;

const styles = StyleSheet.create({
  head: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    justifyContent: "space-between",
    gap: 12,
  },
});
