import type { NativeModules, NativeSide } from "../nativeSide";

type Tell = (...answer: unknown[]) => void;

const ANDROID_BUTTONS = { buttonPositive: -1, buttonNegative: -2, buttonNeutral: -3 } as const;

type ClockOptions = { value: number; dialogButtons: Record<string, { label?: string }> };

/** The system's own questions, which wait for `phone.answer`, and its sheet for sharing. */
export function dialogs(side: NativeSide): NativeModules {
  const { device, engine } = side;
  const ask = (buttons: [label: string, press: () => void][]) => {
    // Neither system shows it later.
    if (side.isBehind) return;
    device.question = new Map(
      buttons.map(([label, press]) => [label, () => void engine.call(press)]),
    );
  };
  const share = (...items: (string | undefined)[]) =>
    device.shared.push(items.filter((item) => item !== undefined));

  if (device.system === "ios") {
    return {
      ShareModule: undefined,
      AlertManager: {
        alertWithArgs({ buttons }: { buttons: Record<string, string>[] }, tell: Tell) {
          const all = buttons.flatMap((button) => Object.entries(button));
          ask(all.map(([key, label]) => [label, () => tell(key)]));
        },
      },
      ActionSheetManager: {
        showShareActionSheetWithOptions(
          { message, url }: { message?: string; url?: string },
          _fail: Tell,
          succeed: Tell,
        ) {
          share(message, url);
          setImmediate(() => engine.call(() => succeed(true, "com.apple.UIKit.activity.Mail")));
        },
      },
    };
  }
  const constants = { buttonClicked: "buttonClicked", dismissed: "dismissed", ...ANDROID_BUTTONS };
  return {
    DialogManagerAndroid: {
      getConstants: () => constants,
      showAlert(texts: Record<string, string>, _fail: Tell, tell: Tell) {
        ask(
          Object.entries(ANDROID_BUTTONS).flatMap(([name, key]) => {
            const label = texts[name];
            return label ? [[label, () => tell(constants.buttonClicked, key)]] : [];
          }),
        );
      },
    },
    RNCTimePicker: {
      /** Whoever answers has set it an hour on. The phone's language is none that the app speaks. */
      open: ({ value, dialogButtons: { positive, negative } }: ClockOptions) =>
        new Promise((resolve) => {
          const timestamp = value + 60 * 60_000;
          ask([
            [positive?.label ?? "Aceptar", () => resolve({ action: "timeSetAction", timestamp })],
            [negative?.label ?? "Cancelar", () => resolve({ action: "dismissedAction" })],
          ]);
        }),
    },
    // The same library asks for these when it is loaded.
    RNCDatePicker: {},
    RNCMaterialDatePicker: {},
    RNCMaterialTimePicker: {},
    ActionSheetManager: undefined,
    ShareModule: {
      async share({ message }: { message?: string }) {
        share(message);
        return { action: "sharedAction" };
      },
    },
  };
}
