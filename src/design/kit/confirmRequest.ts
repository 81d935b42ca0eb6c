export type ConfirmRequest = {
  title: string;
  message?: string;
  cancel?: string;
  confirm: string;
  destructive?: boolean;
};

/** True once the user confirms, false for anything else; never rejects. */
export type ConfirmAlert = (request: ConfirmRequest) => Promise<boolean>;
