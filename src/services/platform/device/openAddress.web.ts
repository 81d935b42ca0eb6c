import { confirmAlert } from "@/design/kit/overlays/confirmAlert";
import { t } from "@/i18n/t";

/**
 * Opens a checked address in a new tab. A browser allows that only shortly after a press, and later
 * blocks it without a word: then the user is asked for another one, and may not want that.
 */
export async function openAddress(url: string): Promise<boolean> {
  if (navigator.userActivation?.isActive === false) {
    const { host, pathname } = new URL(url);
    const request = { title: host || pathname, confirm: t("Open in browser") };
    if (!(await confirmAlert(request))) return false;
  }
  window.open(url, "_blank", "noopener");
  return true;
}
