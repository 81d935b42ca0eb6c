import { useT } from "@/i18n/useT";
import type { FeatureProps } from "./featureProps";
import { ActionButton, InfoCard, Note, Stack } from "./kit/featureKit";
import type { Capability } from "./model/capabilities";

type InfoFeatureProps = Pick<FeatureProps, "go" | "navigate"> & {
  capability: Capability;
  /** Whether it is about paths that a device's permissions guard. */
  sensitive: boolean;
};

/** Tells of a feature that only a session has. */
export function InfoFeature({ go, navigate, capability, sensitive }: InfoFeatureProps) {
  const { t } = useT();
  return (
    <Stack>
      <InfoCard icon={capability.icon} title={t(capability.title)} body={t(capability.detail)} />
      <Note inline>{t("This works inside a session. Open a session to use it.")}</Note>
      <ActionButton
        variant="filled"
        title={t("Open sessions")}
        onPress={() => navigate("Sessions")}
      />
      {sensitive ? (
        <ActionButton title={t("Device permissions")} onPress={() => go("policy")} />
      ) : null}
    </Stack>
  );
}
