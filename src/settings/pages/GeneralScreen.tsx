/*
 * Lets the user set how a message sent during a running task is delivered, and which system
 * notifications they get. The screen makes both loads, the config and the notice switches, and
 * hands them down, so that it can tell when both have failed and show one error with one retry.
 * When only the config fails, the delivery group shows that error in its own place and the
 * notification groups are still rendered.
 */
import { useFailureText } from "@/common/load/useLoad";
import { useModalHeader } from "@/common/navigation/useModalHeader";
import { isCode } from "@/core/api/errors";
import type { Delivery } from "@/core/contract/values/events";
import { defaultDelivery, userConfig } from "@/data/account/userConfig";
import { useUserConfig } from "@/data/account/useUserConfig";
import { Screen, StateView } from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { useServices, useSignedInService } from "@/services/useServices";
import { PrefGroup, PrefOption } from "../kit/PrefOption";
import { ToastPage } from "../kit/ToastPage";
import { useSettingChoice } from "../kit/useSettingChoice";
import { NotificationSettingsGroups } from "../notifications/NotificationSettingsGroups";
import { useNoticeSwitches } from "../notifications/useNoticeSwitches";

const DELIVERIES: readonly { value: Delivery; title: string; sub: string }[] = [
  {
    value: "queue",
    title: textKey("Queue"),
    sub: textKey(
      "Sends right away and shows as Queued; the agent starts on it when the current task ends.",
    ),
  },
  {
    value: "steer",
    title: textKey("Steer"),
    sub: textKey("Interrupts the running task so the agent changes course right away."),
  },
];

export function GeneralScreen() {
  const { t } = useT();
  useModalHeader();
  const config = useUserConfig();
  const switches = useNoticeSwitches();
  const failure = useFailureText(config);
  // Offered only when both loads have failed, so both start again at once and neither waits for
  // the other.
  const retryAll = () => {
    void config.reload();
    void switches.reload();
  };
  return (
    <ToastPage>
      <Screen grouped>
        {failure && switches.failure ? (
          // With the service away, once is enough to say so and to try again.
          <StateView state="error" icon error={failure} onRetry={retryAll} />
        ) : (
          <>
            <DeliveryGroup config={config} />
            <NotificationSettingsGroups label={t("System notifications")} switches={switches} />
          </>
        )}
      </Screen>
    </ToastPage>
  );
}

/** What becomes of a message that is sent while the agent works. */
function DeliveryGroup({ config }: { config: ReturnType<typeof useUserConfig> }) {
  const { t } = useT();
  const { waitingLoads } = useServices();
  const { change, read } = useSignedInService(userConfig);
  const { choice, choose } = useSettingChoice(
    (value: Delivery) => change({ default_message_delivery: value }),
    (error) =>
      // Where a reload fails, its error takes the place of the options; here they stay.
      isCode(error, "CONFLICT") ? config.reload() : waitingLoads.reach(read).catch(() => {}),
  );
  const failure = useFailureText(config);
  // This return has to stay below the hooks, since React needs the same hooks in the same order on
  // every render.
  if (failure) return <StateView state="error" icon error={failure} onRetry={config.reload} />;

  // A choice that is still held wins over the loaded config: with "queue" in the config and
  // "steer" just pressed, "steer" is marked as selected.
  const shown = choice ?? defaultDelivery(config.data);
  const label = t("Messages sent while the agent works");
  return (
    <PrefGroup
      name={label}
      label={label}
      footer={t(
        "Synced with the desktop app (set on the first device you signed in with). Harnesses that can’t take messages mid-task queue instead.",
      )}
    >
      {DELIVERIES.map(({ value, title, sub }) => (
        <PrefOption
          key={value}
          title={t(title)}
          sub={t(sub)}
          selected={value === shown}
          disabled={config.loading}
          onPress={() => {
            // Compared with what is shown, not with what is stored. While "steer" is held as the
            // choice, pressing "queue" goes through even if the config still says "queue".
            if (value !== shown) choose(value);
          }}
        />
      ))}
    </PrefGroup>
  );
}
