import type { DocumentPickerAsset } from "expo-document-picker";
import type { ImagePickerAsset } from "expo-image-picker";
import type { PickedFile } from "@/services/pickedFile";
import { fileNameOf, typeOf } from "./fileNames";

export type Media = Pick<ImagePickerAsset, "uri" | "type" | "fileName" | "mimeType" | "fileSize">;

const isNameless = ({ fileName }: Media) => !fileName?.trim();

/** Files without a name are named after `date`, and numbered when there are several. */
export function filesOfMedia(items: readonly Media[], date = new Date()): PickedFile[] {
  const nameless = items.filter(isNameless);
  return items.map((item) => {
    const type = item.mimeType || (item.type === "video" ? "video/mp4" : undefined);
    const index = nameless.length > 1 ? nameless.indexOf(item) + 1 : undefined;
    const name = fileNameOf(item.fileName, type, date, index);
    return {
      uri: item.uri,
      name,
      type: typeOf(type, name),
      ...(item.fileSize ? { size: item.fileSize } : {}),
    };
  });
}

/**
 * A picture that was re-encoded to `fileSize` bytes: a PNG stays one, any other has become a JPEG.
 */
export function asRecoded(item: Media, fileSize: number): Media {
  const stays = item.mimeType === "image/png" || item.mimeType === "image/jpeg";
  if (stays) return { ...item, fileSize };
  const fileName = item.fileName?.trim() && item.fileName.replace(/(\.[^.]*)?$/, ".jpg");
  return { ...item, fileSize, fileName, mimeType: "image/jpeg" };
}

export function fileOfDocument(document: DocumentPickerAsset): PickedFile {
  const { uri, mimeType, size, lastModified } = document;
  const name = fileNameOf(document.name, mimeType);
  return {
    uri,
    name,
    type: typeOf(mimeType, name),
    ...(size ? { size } : {}),
    ...(lastModified ? { lastModified } : {}),
  };
}
