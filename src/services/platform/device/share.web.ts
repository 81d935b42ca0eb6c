import { externalUrl } from "./externalUrl";
import { openAddress } from "./openAddress";
import type { SharePort } from "./sharePort";

/**
 * Where the browser has no share sheet, or refuses it so long after the press, the address is opened,
 * which downloads a file.
 */
export const share: SharePort = async ({ url: address, title = "" }) => {
  const url = externalUrl(address);
  if (!url) throw new Error("The service named no address on the web");
  try {
    await navigator.share({ url, title });
  } catch (error) {
    if (error instanceof DOMException && error.name === "AbortError") return;
    await openAddress(url);
  }
};
