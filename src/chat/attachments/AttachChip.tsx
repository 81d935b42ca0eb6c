import { useRef, useState } from "react";
import { Keyboard, StyleSheet, View } from "react-native";
import { kindOf } from "@/common/files/limits";
import { letGoOfOthers, pickFiles, pickPhotos, takePhoto } from "@/common/files/pickers";
import { ATTACH_MAX_COUNT } from "@/core/attachmentLimits";
import { afterOverlay, ContextMenu, showToast, useMeasureInWindow } from "@/design";
import { useT } from "@/i18n/useT";
import type { PickedFile } from "@/services/pickedFile";
import { ComposerChip } from "../composer/ComposerChip";
import { admit, ROOM_TEXT, refusalText } from "./admission";
import type { AttachmentList } from "./attachmentList";
import type { AttachPolicy } from "./attachPolicy";

/** The composer's "+" with its menu. */
export function AttachChip({ list, policy }: { list: AttachmentList; policy: AttachPolicy }) {
  const translator = useT();
  const { t } = translator;
  const chip = useRef<View>(null);
  const measureInWindow = useMeasureInWindow();
  // The anchor is kept after closing, or the menu would jump while it fades out.
  const [menu, setMenu] = useState({ open: false, anchorY: 0 });
  const room = () => ATTACH_MAX_COUNT - list.tiles.length;

  const openMenu = () => {
    if (room() <= 0) return showToast(t(ROOM_TEXT.count));
    if (!policy.images && !policy.files) return showToast(t(policy.imagesReason));
    Keyboard.dismiss();
    measureInWindow(chip.current, (_x, y, _width, height) =>
      setMenu({ open: true, anchorY: y + height }),
    );
  };

  const addPicked = (picked: readonly PickedFile[]) => {
    const { ok, refused } = admit(list.tiles, picked, policy);
    list.add(ok);
    letGoOfOthers(picked, ok);
    const notice = refusalText(refused, translator);
    if (notice) showToast(notice);
  };
  const addPhotos = async (pick: () => Promise<PickedFile[]>) => {
    if (policy.images) addPicked(await pick());
    else showToast(t(policy.imagesReason));
  };
  const addFiles = async () => {
    const picked = await pickFiles();
    const onlyFiles = picked.length > 0 && picked.every((file) => kindOf(file) !== "image");
    if (onlyFiles && !policy.files) {
      showToast(t(policy.filesReason));
      letGoOfOthers(picked, []);
    } else addPicked(picked);
  };

  return (
    <View ref={chip} collapsable={false} style={styles.chip}>
      <ComposerChip icon="plus" iconSize={18} label={t("Attach")} onPress={openMenu} />
      <ContextMenu
        visible={menu.open}
        anchorY={menu.anchorY}
        title={t("Attach")}
        onClose={() => setMenu({ ...menu, open: false })}
        items={[
          {
            label: t("Photo Library"),
            icon: "photo",
            onPress: () => afterOverlay(() => addPhotos(() => pickPhotos({ limit: room() }))),
          },
          {
            label: t("Take Photo"),
            icon: "camera",
            onPress: () => afterOverlay(() => addPhotos(takePhoto)),
          },
          { label: t("Choose File"), icon: "folder", onPress: () => afterOverlay(addFiles) },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({ chip: { flexDirection: "row", flexShrink: 1 } });
