import { useState } from "react";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import { isCode } from "@/core/api/errors";
import { showToast } from "@/design";
import { useT } from "@/i18n/useT";

/**
 * For a setting that shows a choice before it is saved: `choice` is there until the service has
 * answered, and another one made meanwhile is dropped. After a failure the page shows again what it
 * knew before, and `readAgain` loads what holds now.
 */
export function useSettingChoice<T extends string | boolean>(
  save: (choice: T) => Promise<unknown>,
  readAgain: (failure: unknown) => unknown,
): { choice: T | undefined; choose(choice: T): void } {
  const { t, errText } = useT();
  const [choice, setChoice] = useState<T>();
  const { run } = useOneAtATime(async (next: T) => {
    setChoice(next);
    try {
      await save(next);
    } catch (failure) {
      showToast(
        isCode(failure, "CONFLICT")
          ? t("Settings changed elsewhere and were refreshed · try again")
          : errText(failure, t("Couldn’t save. Try again.")),
      );
      void readAgain(failure);
    }
    setChoice(undefined);
  });
  return { choice, choose: run };
}
