import type { HarnessCapabilities } from "@/core/contract/catalog";
import { textKey } from "@/i18n/textKey";

/** Which attachments a session accepts, with an English reason for each kind that it refuses. */
export type AttachPolicy = {
  images: boolean;
  files: boolean;
  imagesReason: string;
  filesReason: string;
};

/** While the capabilities aren't known everything may be tried; the service has the last word. */
export function policyOf(caps: HarnessCapabilities | undefined, local: boolean): AttachPolicy {
  const files = !caps || (caps.supports_file_attachments === true && !local);
  return {
    // An agent that takes files takes a picture as one.
    images: files || caps?.supports_images === true,
    files,
    imagesReason: textKey("This agent doesn’t support images"),
    filesReason: local
      ? textKey("For tasks running on your computer, add files in the desktop app")
      : textKey("File attachments aren’t supported yet"),
  };
}
