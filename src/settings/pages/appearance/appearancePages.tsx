import { useModalHeader } from "@/common/navigation/useModalHeader";
import { FAMILIES, Screen } from "@/design";
import { useT } from "@/i18n/useT";
import { LOCALES, MODES } from "@/services/remembered/appearance";
import { PrefGroup, PrefOption } from "../../kit/PrefOption";
import { FAMILY_NAMES, LOCALE_NAMES, MODE_LABELS } from "./appearanceNames";
import { PaletteSwatch } from "./PaletteSwatch";
import { usePreferences } from "./usePreferences";

export function LanguageScreen() {
  const { t } = useT();
  const { locale, setLocale } = usePreferences();
  useModalHeader();
  return (
    <Screen grouped>
      <PrefGroup name={t("Language")}>
        {LOCALES.map((each) => (
          <PrefOption
            key={each}
            title={LOCALE_NAMES[each]}
            selected={each === locale}
            onPress={() => setLocale(each)}
          />
        ))}
      </PrefGroup>
    </Screen>
  );
}

export function PaletteScreen() {
  const { t, zhEn } = useT();
  const { family, setLook } = usePreferences();
  useModalHeader();
  return (
    <Screen grouped>
      <PrefGroup name={t("Color theme")}>
        {FAMILIES.map((each) => {
          const { name, light, dark } = FAMILY_NAMES[each];
          return (
            <PrefOption
              key={each}
              title={zhEn(name)}
              sub={`${zhEn(light)} / ${zhEn(dark)}`}
              icon={<PaletteSwatch family={each} />}
              selected={each === family}
              onPress={() => setLook({ family: each })}
            />
          );
        })}
      </PrefGroup>
    </Screen>
  );
}

export function DisplayModeScreen() {
  const { t } = useT();
  const { mode, setLook } = usePreferences();
  useModalHeader();
  return (
    <Screen grouped>
      <PrefGroup
        name={t("Display mode")}
        footer={t("System follows your device’s light or dark appearance.")}
      >
        {MODES.map((each) => (
          <PrefOption
            key={each}
            title={t(MODE_LABELS[each])}
            selected={each === mode}
            onPress={() => setLook({ mode: each })}
          />
        ))}
      </PrefGroup>
    </Screen>
  );
}
