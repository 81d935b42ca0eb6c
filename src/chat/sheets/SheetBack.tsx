import { useBack } from "@/design/layers/useBack";
import { useT } from "@/i18n/useT";
import { HeaderIcon } from "../rows/parts/HeaderIcon";

/** Leads from an inner page of a sheet to its first. While it stands, the phone's back button does the same. */
export function SheetBack({ onBack }: { onBack: () => void }) {
  const { t } = useT();
  useBack(() => {
    onBack();
    return true;
  });
  return <HeaderIcon icon="back" label={t("Back")} navBar={false} onPress={onBack} />;
}
