import { constants, type NativeModules, type NativeSide } from "../nativeSide";

/** What Android calls the three buttons that it has room for. */
const ANDROID_BUTTONS = { buttonPositive: -1, buttonNegative: -2, buttonNeutral: -3 };

type AndroidAlert = { title: string; message: string } & Partial<
  Record<keyof typeof ANDROID_BUTTONS, string>
>;
type IosAlert = { title: string; message?: string; buttons: Record<string, string>[] };

/** The system's own dialogs, which wait until a journey presses one of their buttons. */
export function dialogs({ engine, show }: NativeSide): NativeModules {
  return {
    DialogManagerAndroid: {
      ...constants({ buttonClicked: "buttonClicked", dismissed: "dismissed", ...ANDROID_BUTTONS }),
      showAlert(
        alert: AndroidAlert,
        _fail: () => void,
        answer: (action: string, key: number) => void,
      ) {
        const names = Object.keys(ANDROID_BUTTONS) as (keyof typeof ANDROID_BUTTONS)[];
        const buttons = names.flatMap((name) => {
          const press = () => engine.call(() => answer("buttonClicked", ANDROID_BUTTONS[name]));
          return alert[name] === undefined ? [] : [{ text: alert[name], press }];
        });
        show({ text: `${alert.title} ${alert.message}`, buttons });
      },
    },
    AlertManager: {
      alertWithArgs(alert: IosAlert, answer: (id: string) => void) {
        const buttons = alert.buttons
          .flatMap((button) => Object.entries(button))
          .map(([id, text]) => ({ text, press: () => engine.call(() => answer(id)) }));
        show({ text: `${alert.title} ${alert.message ?? ""}`, buttons });
      },
    },
  };
}
