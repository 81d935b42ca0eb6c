import { createElement } from "react";
import { layerRegistry } from "@/design";
import { TimeDialog } from "./TimeDialog";
import type { PickTime } from "./timeRequest";

let asked = 0;

/** Asks in a dialog of the kit, over whatever layer is on top. */
export const pickTime: PickTime = (request) =>
  new Promise((resolve) => {
    asked += 1;
    const onAnswer = (time: string | undefined) => {
      remove();
      resolve(time);
    };
    const remove = layerRegistry.registerLayerOverlay(`time-${asked}`, () =>
      createElement(TimeDialog, { request, onAnswer }),
    );
  });
