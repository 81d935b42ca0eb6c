import { createElement } from "react";
import { layerRegistry } from "../../layers/layerRegistry";
import { ConfirmDialog } from "./ConfirmDialog";
import type { ConfirmAlert } from "./confirmRequest";

let asked = 0;

/** react-native-web has no working `Alert`, so the kit's own dialog is shown over the top layer. */
export const confirmAlert: ConfirmAlert = (request) =>
  new Promise((resolve) => {
    asked += 1;
    const onAnswer = (confirmed: boolean) => {
      remove();
      resolve(confirmed);
    };
    const remove = layerRegistry.registerLayerOverlay(`confirm-${asked}`, () =>
      createElement(ConfirmDialog, { request, onAnswer }),
    );
  });
