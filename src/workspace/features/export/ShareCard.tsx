/*
 * Draws one share as a card, with its scope and target, state, remaining days, any link the page
 * holds, and buttons to copy and revoke. The state is worked out at each render from the share and
 * the `now` that is passed in; the tag, the day count and both buttons follow from it. Revoking
 * asks first, calls the service, then hands the returned share to the parent.
 */
import { StyleSheet, View } from "react-native";
import { useAction } from "@/common/load/useAction";
import type { ProjectShare } from "@/core/contract/preview";
import { ownValue } from "@/core/ownValue";
import { confirmAlert, Mono, Tag, type TagTone } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { ActionButton, Actions, InfoCard, Note } from "../kit/featureKit";
import { daysLeft, shareScopeKey, shareState, shareStatusKey } from "../model/shares";

/**
 * A state without an entry here, such as expired, gets the neutral tone.
 */
const TONES: Readonly<Record<string, TagTone>> = {
  active: "ok",
  paused: "warn",
  taken_down: "danger",
};

/**
 * States in which Revoke is disabled. Paused isn't among them: such a share can still be revoked,
 * though its link can't be copied.
 */
const OVER = ["revoked", "expired", "taken_down"];

type ShareCardProps = {
  share: ProjectShare;
  /** Only known to the page on which the share was created. */
  link?: string;
  now: number;
  onCopy: (link: string) => void;
  onRevoked: (share: ProjectShare) => void;
  reload: () => Promise<void>;
};

export function ShareCard({ share, link, now, onCopy, onRevoked, reload }: ShareCardProps) {
  const { kind, target = "", scope, expires_at, share_id } = share;
  const { t, tf } = useT();
  const { api } = useServices();
  const state = shareState(share, now);
  const isActive = state === "active";
  // Undefined drops the note. A count of 0 would still be shown, since the check below is against
  // undefined.
  const left = isActive ? daysLeft(expires_at, now) : undefined;
  const revocation = useAction(
    async () => {
      const confirmed = await confirmAlert({
        title: t("Revoke share?"),
        message: t("People with the link can’t open it anymore."),
        confirm: t("Revoke"),
        destructive: true,
      });
      // The parent swaps the returned share in by its id, so the card needn't wait for the reload.
      if (confirmed) onRevoked(await api.call("preview.RevokeShare", { share_id }));
    },
    { after: reload },
  );
  return (
    <InfoCard title={`${t(shareScopeKey(scope))} · ${kind === "site" ? ":" : ""}${target}`}>
      <View style={styles.state}>
        <Tag tone={ownValue(TONES, state) ?? "neutral"} label={t(shareStatusKey(state))} />
        {left === undefined ? null : (
          <Note inline>
            {tf(counted(left, textKey("{n} day left"), textKey("{n} days left")), { n: left })}
          </Note>
        )}
      </View>
      {link ? <Mono lines={2}>{link}</Mono> : null}
      <Actions>
        {link ? (
          <ActionButton title={t("Copy")} disabled={!isActive} onPress={() => onCopy(link)} />
        ) : null}
        <ActionButton
          variant="danger"
          title={t("Revoke")}
          disabled={OVER.includes(state)}
          onPress={revocation.run}
        />
      </Actions>
    </InfoCard>
  );
}

const styles = StyleSheet.create({
  state: { flexDirection: "row", alignItems: "center", gap: 8 },
});
