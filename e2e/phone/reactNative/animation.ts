import { type NativeModules, type NativeSide, silent } from "../nativeSide";

type Config = { type: string; toValue?: number; iterations?: number; frames?: number[] };
type End = (result: { finished: boolean; value?: number }) => void;

const FRAME_MS = 1000 / 60;
/** How long a spring or a fling is taken to last. */
const SPRING_MS = 300;

/** Animations take their time and end where they should; what they show on the way isn't drawn. */
export function animation({ device, engine, work, fault }: NativeSide): NativeModules {
  const stops = new Map<number, () => void>();
  /** Of what is animated, by its node. */
  const values = new Map<number, number | undefined>();
  device.loops.clear();
  const module = {
    ...silent(
      "addListener",
      "removeListeners",
      "startOperationBatch",
      "finishOperationBatch",
      "updateAnimatedNodeConfig",
      "startListeningToAnimatedNodeValue",
      "stopListeningToAnimatedNodeValue",
      "connectAnimatedNodes",
      "disconnectAnimatedNodes",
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
    createAnimatedNode: (node: number, { value }: { value?: number }) => values.set(node, value),
    setAnimatedNodeValue: (node: number, value: number) => values.set(node, value),
    getValue: (_node: number, tell: (value: number) => void) => tell(0),
    startAnimatingNode(id: number, node: number, config: Config, end: End) {
      const finish = (finished: boolean, told = () => {}) => {
        stops.delete(id);
        device.loops.delete(id);
        values.set(node, config.toValue);
        setImmediate(() => {
          engine.call(() => end({ finished, value: config.toValue }));
          told();
        });
      };
      // A spinner turns until it is stopped.
      if (config.iterations === -1) {
        // The system begins each round where it has found the value, and not at the first one.
        if (values.get(node) === config.toValue)
          fault("An animation is repeated that stands still");
        device.loops.add(id);
        stops.set(id, () => finish(false));
        return;
      }
      const duration = config.frames ? config.frames.length * FRAME_MS : SPRING_MS;
      void work(
        () =>
          new Promise<void>((resolve) => {
            const close = (finished: boolean) => {
              clearTimeout(timer);
              // The phone isn't at rest before the app has heard of the end.
              finish(finished, resolve);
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
