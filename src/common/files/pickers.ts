import { getDocumentAsync } from "expo-document-picker";
import {
  launchCameraAsync,
  launchImageLibraryAsync,
  UIImagePickerPreferredAssetRepresentationMode as Representation,
  requestCameraPermissionsAsync,
} from "expo-image-picker";
import { Platform } from "react-native";
import { NetworkError } from "@/core/api/errors";
import { fieldsOf } from "@/core/contract/outsideData";
import { showToast } from "@/design";
import { t } from "@/i18n/t";
import { textKey } from "@/i18n/textKey";
import type { PickedFile } from "@/services/pickedFile";
import { cachedFiles } from "@/services/platform/files/cachedFiles";
import { keepFile } from "./browserFiles";
import { compressedPicture } from "./compressedPicture";
import { tellRefusal } from "./permissions";
import { fileOfDocument, filesOfMedia, type Media } from "./pickedAssets";

/* No picker rejects: cancelled, refused or failed, it gives an empty list. */

type PickOptions = {
  /** Called with a failure, which is then not shown to the user. */
  onError?: (error: unknown) => void;
};

type CameraOptions = PickOptions & {
  /** As it was taken, not made smaller or turned into a common format. */
  original?: boolean;
};

type PhotoOptions = CameraOptions & { limit?: number; video?: boolean };

type DocumentOptions = PickOptions & { type?: string | string[]; multiple?: boolean };

const qualityOf = (original?: boolean) => (original ? 1 : 0.8);

const filesOf = (items: readonly Media[], original?: boolean) =>
  filesOfMedia(
    items.map((item) => (!original && item.type === "image" ? compressedPicture(item) : item)),
  );

/** The system's picker needs no permission: the app sees only what was chosen. */
export function pickPhotos({ limit, video, original, onError }: PhotoOptions = {}) {
  return picking(textKey("Couldn’t open your photos. Try again."), onError, async () => {
    if (limit !== undefined && limit <= 0) return [];
    const { assets } = await launchImageLibraryAsync({
      mediaTypes: video ? ["images", "videos"] : ["images"],
      allowsMultipleSelection: limit !== 1,
      selectionLimit: limit ?? 0,
      orderedSelection: true,
      quality: qualityOf(original),
      exif: false,
      preferredAssetRepresentationMode: original
        ? Representation.Current
        : Representation.Compatible,
    }).catch(notLoaded);
    for (const asset of assets ?? []) keepFile(asset);
    return filesOf(
      (assets ?? []).filter(({ type }) => video || type !== "video"),
      original,
    );
  });
}

export function takePhoto({ original, onError }: CameraOptions = {}) {
  return picking(textKey("Couldn’t open the camera"), onError, async () => {
    const answer = await requestCameraPermissionsAsync();
    if (!answer.granted) {
      await tellRefusal(answer, "camera");
      return [];
    }
    const { assets } = await launchCameraAsync({
      mediaTypes: ["images"],
      quality: qualityOf(original),
      exif: false,
    });
    const photos = (assets ?? []).map((photo) =>
      // On Android it bears the random name of the file that was made for it.
      Platform.OS === "android" ? { ...photo, fileName: null } : photo,
    );
    return filesOf(photos, original);
  });
}

export function pickFiles({ type = "*/*", multiple = true, onError }: DocumentOptions = {}) {
  return picking(textKey("Couldn’t open Files. Try again."), onError, async () => {
    const { assets } = await getDocumentAsync({
      type,
      multiple,
      // Android would copy them on the thread that draws, before anybody has seen how large they are.
      copyToCacheDirectory: Platform.OS !== "android",
      // A browser would read every file at once, however large.
      base64: false,
    });
    for (const asset of assets ?? []) keepFile(asset);
    return (assets ?? []).map((asset) => ({
      ...fileOfDocument(asset),
      uri: cachedFiles.copyOf(asset.uri),
    }));
  });
}

/** Deletes the copies of what was picked but not taken. */
export function letGoOfOthers(picked: readonly PickedFile[], taken: readonly PickedFile[]): void {
  for (const file of picked) if (!taken.includes(file)) void cachedFiles.letGo(file.uri);
}

/**
 * An iPhone first loads what lies only in the cloud. If that fails for one, its picker hands over none of
 * those that were chosen.
 */
function notLoaded(cause: unknown): never {
  const isInCloud = /^ERR_FAILED_TO_READ_(IMAGE|VIDEO)$/.test(String(fieldsOf(cause).code));
  throw isInCloud ? new NetworkError(undefined, { cause }) : cause;
}

async function picking(
  failure: string,
  onError: PickOptions["onError"],
  pick: () => Promise<PickedFile[]>,
): Promise<PickedFile[]> {
  try {
    return await pick();
  } catch (error) {
    if (onError) onError(error);
    else showToast(t(failure));
    return [];
  }
}
