import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useStore } from "zustand";
import { formatDate, formatTime, MINUTE } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import type { ManagedQuota } from "@/core/contract/modelquota";
import type { Session } from "@/core/contract/session";
import type { ZhEnMsg } from "@/core/pair";
import { selectPendingApprovalIds } from "@/core/stores/approvalsStore";
import { plusQuotaOut } from "@/data/plan/plusSource";
import { boxStyle, Icon, pick, Spinner, useAnnounced, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { sessionHoldNotice } from "@/timeline/labels/taskStatus";
import { NoticeCard } from "../parts/NoticeCard";
import { TextAction } from "../parts/TextAction";
import { isRunningState } from "../session/runningState";
import { type ConnectionLoss, useConnectionLoss } from "./useConnectionLoss";

const ICON_SIZE = 17;

export type NoticesProps = {
  sessionId: string;
  session: Session | undefined;
  quota: ManagedQuota | undefined;
  onSwitchSource(): void;
};

/** What stands in the way of the next message, above the composer. */
export function Notices({ sessionId, session, quota, onSwitchSource }: NoticesProps) {
  const deck = boxStyle(pick(useSpec("chat-notice"), "deck").root, useTheme());
  const loss = useConnectionLoss(sessionId);
  const [quotaDismissed, setQuotaDismissed] = useState(false);
  const quotaOut = plusQuotaOut(session, quota);
  const quotaShown = quotaOut && !quotaDismissed;
  const { approvals } = useServices().stores;
  const requests = useStore(approvals, selectPendingApprovalIds(sessionId));
  const hold = session && sessionHoldNotice(session, requests.length);
  // The quota has a card of its own, and the end of the turn tells of a lost device.
  const isTold = quotaOut || session?.pause_reason === "helper_offline";
  const pause = hold?.kind === "paused" && !isTold ? hold.msg : undefined;
  if (!loss.shown && !quotaShown && !pause) return null;
  return (
    <View style={deck}>
      {loss.shown ? <ConnectionCard loss={loss} working={isRunningState(session?.state)} /> : null}
      {quotaShown ? (
        <QuotaCard
          resetsAt={quota?.resets_at}
          onSwitchSource={onSwitchSource}
          onDismiss={() => setQuotaDismissed(true)}
        />
      ) : null}
      {pause ? <PauseCard why={pause} /> : null}
    </View>
  );
}

function ConnectionCard({ loss, working }: { loss: ConnectionLoss; working: boolean }) {
  const { color } = useTheme();
  const { t } = useT();
  const { link } = pick(useSpec("run-approval")).parts;
  const title = t("Can’t reach the server");
  useAnnounced(title);
  return (
    <NoticeCard
      icon={<Icon name="wifiOff" size={ICON_SIZE} color={color.textSecondary} />}
      title={title}
      body={
        working
          ? t("This turn isn’t finished yet. Messages and drafts are kept.")
          : t("Messages and drafts are kept.")
      }
      actions={
        loss.retrying ? (
          // As high as the action, so that the chat above stays where it is.
          <View style={[styles.waiting, { width: link?.h, height: link?.h }]}>
            <Spinner />
          </View>
        ) : (
          <TextAction tone="accent" label={t("Retry")} onPress={loss.retry} />
        )
      }
      onDismiss={loss.dismiss}
    />
  );
}

type QuotaCardProps = { resetsAt: string | undefined; onSwitchSource(): void; onDismiss(): void };

function QuotaCard({ resetsAt, onSwitchSource, onDismiss }: QuotaCardProps) {
  const { color } = useTheme();
  const translator = useT();
  const { t, tf } = translator;
  const day = formatDate(resetsAt, useNow(MINUTE), translator);
  const title = t("Plus model quota is used up");
  useAnnounced(title);
  return (
    <NoticeCard
      tone="warn"
      icon={<Icon name="shield" size={ICON_SIZE} color={color.warningText} />}
      title={title}
      body={
        day
          ? tf("Resets {time}. Choose another source to continue now.", {
              time: `${day} ${formatTime(resetsAt)}`,
            })
          : t("Choose another source to continue now.")
      }
      actions={<TextAction tone="accent" label={t("Switch source")} onPress={onSwitchSource} />}
      onDismiss={onDismiss}
    />
  );
}

function PauseCard({ why }: { why: ZhEnMsg }) {
  const { color } = useTheme();
  const title = useT().zhEn(why);
  useAnnounced(title);
  return (
    <NoticeCard
      tone="warn"
      icon={<Icon name="warn" size={ICON_SIZE} color={color.warningText} />}
      title={title}
    />
  );
}

const styles = StyleSheet.create({ waiting: { alignItems: "center", justifyContent: "center" } });
