import { StateView } from "@/design";
import { useT } from "@/i18n/useT";

export function NoMachines({ title }: { title: string }) {
  const { t } = useT();
  return (
    <StateView
      state="empty"
      icon="laptop"
      title={title}
      empty={t("Sign in on a desktop to add it here.")}
    />
  );
}
