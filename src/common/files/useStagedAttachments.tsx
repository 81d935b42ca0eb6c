import { type ReactNode, useState } from "react";
import { useStore } from "zustand";
import type { StoreApi } from "zustand/vanilla";
import { ATTACH_MAX_COUNT } from "@/core/attachmentLimits";
import { afterOverlay, ContextMenu, showToast } from "@/design";
import { useT } from "@/i18n/useT";
import type { PickedFile, StagedAttachment } from "@/services/pickedFile";
import { untilThere } from "@/services/platform/files/arrivals";
import { admitFiles, admitNotice, tooManyText } from "./admitFiles";
import { letGoOfOthers, pickFiles, pickPhotos, takePhoto } from "./pickers";

export type StagedAttachments = {
  staged: readonly StagedAttachment[];
  /** The list at this moment, including what was added since the last render. */
  current(): readonly StagedAttachment[];
  /** Stages what the limits admit, and tells the user about the rest. */
  add(files: readonly PickedFile[]): void;
  remove(id: string): void;
  clear(): void;
  /** `anchorY` is the lower edge, in the window, of what the menu belongs to. */
  openMenu(anchorY?: number): void;
  menu: ReactNode;
};

/** Files for the first message of a session that isn't there yet; `uploadAll` sends them later. */
export function useStagedAttachments(
  list: StoreApi<readonly StagedAttachment[]>,
  newId: () => string,
): StagedAttachments {
  const translator = useT();
  const { t } = translator;
  const staged = useStore(list);
  // The anchor is kept after closing, or the menu would jump while it fades out.
  const [menu, setMenu] = useState<{ open: boolean; anchorY?: number }>({ open: false });

  const current = list.getState;
  const set = (files: readonly StagedAttachment[]) => list.setState(files, true);

  const add = (files: readonly PickedFile[]) => {
    const admission = admitFiles(current(), files);
    const notice = admitNotice(admission, translator);
    if (notice) showToast(notice);
    letGoOfOthers(files, admission.ok);
    if (admission.ok.length === 0) return;
    set([...current(), ...admission.ok.map((file) => ({ ...file, id: newId() }))]);
    // Each is copied now, while the app may still read it. If that fails, its upload tries again.
    for (const { uri } of admission.ok) untilThere(uri).catch(() => {});
  };

  const from = (pick: (room: number) => Promise<PickedFile[]>) => () =>
    afterOverlay(() => {
      const room = ATTACH_MAX_COUNT - current().length;
      if (room > 0) void pick(room).then(add);
      else showToast(tooManyText(translator));
    });

  return {
    staged,
    current,
    add,
    remove: (id) => set(current().filter((file) => file.id !== id)),
    clear: () => set([]),
    openMenu: (anchorY) => setMenu({ open: true, anchorY }),
    menu: (
      <ContextMenu
        visible={menu.open}
        anchorY={menu.anchorY}
        onClose={() => setMenu({ ...menu, open: false })}
        items={[
          {
            label: t("Photo Library"),
            icon: "photo",
            onPress: from((limit) => pickPhotos({ limit })),
          },
          { label: t("Take Photo"), icon: "camera", onPress: from(() => takePhoto()) },
          { label: t("Files"), icon: "folder", onPress: from(() => pickFiles()) },
        ]}
      />
    ),
  };
}
