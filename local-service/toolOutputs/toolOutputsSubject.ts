import type { Subject } from "../subject";
import { type OutputTrouble, ToolOutputs } from "./toolOutputs";

export const toolOutputsSubject: Subject<{ toolOutputs: ToolOutputs }> = {
  create: () => ({ toolOutputs: new ToolOutputs() }),

  troubles: {
    toolOutput({ toolOutputs }, wanted: OutputTrouble) {
      toolOutputs.trouble(wanted);
    },
  },
};
