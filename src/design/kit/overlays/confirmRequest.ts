export type ConfirmRequest = {
  title: string;
  message?: string;
  /** Null where there is nothing to decide: the dialog only tells, and has one button. */
  cancel?: string | null;
  confirm: string;
  destructive?: boolean;
};

/** True once the user confirms, false for anything else; never rejects. */
export type ConfirmAlert = (request: ConfirmRequest) => Promise<boolean>;
