import type { IconName } from "@/design";
import type { PickedFile } from "@/services/pickedFile";

/** The icon that stands for a file whose picture isn't shown. */
export function fileMark({ source, type }: Pick<PickedFile, "source" | "type">): IconName {
  if (source === "audio") return "mic";
  return type.startsWith("image/") ? "photo" : "doc";
}
