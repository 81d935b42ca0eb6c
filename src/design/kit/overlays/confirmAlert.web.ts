import { createElement } from "react";
import { layerRegistry } from "../../layers/layerRegistry";
import { ConfirmDialog } from "./ConfirmDialog";
import type { ConfirmAlert } from "./confirmRequest";

let asked = 0;

/** The toolkit has no system dialog for browsers: the kit's own lies over the layer on top. */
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
