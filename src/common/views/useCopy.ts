import { useEffect, useRef, useState } from "react";
import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";

const SHOWN_MS = 1500;

/** Puts a text on the clipboard and says how that went. `copied` holds for a moment after it worked. */
export function useCopy() {
  const { clipboard } = useServices().platform;
  const { t } = useT();
  const [copied, setCopied] = useState(false);
  const resetting = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(resetting.current), []);

  async function copy(text: string, done: string, failed = t("Couldn’t copy. Try again.")) {
    try {
      await clipboard.writeText(text);
    } catch {
      // A browser refuses it when it is long since somebody has pressed.
      return showToast(failed);
    }
    showToast(done);
    setCopied(true);
    clearTimeout(resetting.current);
    resetting.current = setTimeout(() => setCopied(false), SHOWN_MS);
  }
  return { copied, copy };
}
