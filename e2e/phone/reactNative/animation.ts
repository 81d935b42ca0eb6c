import { type NativeModules, type NativeSide, silent } from "../nativeSide";

type Config = { type: string; toValue?: number; iterations?: number; frames?: number[] };
type End = (result: { finished: boolean; value?: number }) => void;

const FRAME_MS = 1000 / 60;
/** How long a spring or a fling is taken to last. */
const SPRING_MS = 300;

/** Animations take their time and end where they should; what they show on the way isn't drawn. */
export function animation({ device, engine, work }: NativeSide): NativeModules {
  const stops = new Map<number, () => void>();
  const module = {
    ...silent(
      "addListener",
      "removeListeners",
      "startOperationBatch",
      "finishOperationBatch",
      "createAnimatedNode",
      "updateAnimatedNodeConfig",
      "startListeningToAnimatedNodeValue",
      "stopListeningToAnimatedNodeValue",
      "connectAnimatedNodes",
      "disconnectAnimatedNodes",
      "setAnimatedNodeValue",
      "setAnimatedNodeOffset",
      "flattenAnimatedNodeOffset",
      "extractAnimatedNodeOffset",
      "connectAnimatedNodeToView",
      "connectAnimatedNodeToShadowNodeFamily",
      "disconnectAnimatedNodeFromView",
      "restoreDefaultValues",
      "dropAnimatedNode",
      "addAnimatedEventToView",
      "removeAnimatedEventFromView",
    ),
    // Without it React Native calls one by one.
    queueAndExecuteBatchedOperations: undefined,
    getValue: (_node: number, tell: (value: number) => void) => tell(0),
    startAnimatingNode(id: number, _node: number, config: Config, end: End) {
      const finish = (finished: boolean) => {
        stops.delete(id);
        setImmediate(() => engine.call(() => end({ finished, value: config.toValue })));
      };
      // A spinner turns until it is stopped.
      if (config.iterations === -1) {
        stops.set(id, () => finish(false));
        return;
      }
      const duration = config.frames ? config.frames.length * FRAME_MS : SPRING_MS;
      void work(
        () =>
          new Promise<void>((resolve) => {
            const close = (finished: boolean) => {
              clearTimeout(timer);
              resolve();
              finish(finished);
            };
            const timer = setTimeout(close, duration, true);
            stops.set(id, () => close(false));
          }),
      );
    },
    stopAnimation: (id: number) => stops.get(id)?.(),
  };
  return device.system === "ios"
    ? { NativeAnimatedTurboModule: module }
    : { NativeAnimatedModule: module };
}
