import type { DesktopStatus } from "@/core/contract/preview";

/**
 * What this device has of the desktop's mouse and keyboard. The service numbers each grant of them,
 * and a status names the one in force.
 */
export type DeskControl = {
  /** The grant that this device has, and since when, in milliseconds of the wall clock. */
  readonly own?: number;
  readonly since?: number;
  /** The `Desk` of the screen that took it: any other screen of this device only watches. */
  readonly screen?: object;
  /** The last grant that it handed back, while it has none. */
  readonly handedBack?: number;
  /** The service couldn't be told of that. */
  readonly unheard?: true;
};

export const given = (own: number, since: number, screen: object): DeskControl => ({
  own,
  since,
  screen,
});

/** Counts at once, whether or not the service hears of it. */
export const letGo = (control: DeskControl): DeskControl =>
  control.own === undefined ? control : { handedBack: control.own };

export const releaseSent = ({ unheard, ...control }: DeskControl): DeskControl => control;

export const releaseLost = (control: DeskControl): DeskControl =>
  control.handedBack === undefined ? control : { ...control, unheard: true };

/** A status tells of the time when it was asked for: a grant given since then isn't lost by it. */
export function afterStatus(
  control: DeskControl,
  { controller, control_epoch }: DesktopStatus,
  whenAsked: DeskControl,
): DeskControl {
  const { own } = control;
  if (own === undefined || own !== whenAsked.own) return control;
  const holds = controller && (control_epoch === undefined || control_epoch === own);
  return holds ? control : {};
}

/** The service still takes this device to be in control, which has long gone back to watching. */
export const mustReleaseAgain = (
  { unheard, handedBack }: DeskControl,
  { controller, control_epoch }: DesktopStatus,
): boolean => unheard === true && controller !== undefined && control_epoch === handedBack;
