/** What an agent harness can do; a flag that isn't there counts as false. */
export type HarnessCapabilities = {
  readonly supports_steer?: boolean;
  readonly supports_side_chat?: boolean;
  /** Messages can be edited: the conversation goes back to them. */
  readonly supports_rewind?: boolean;
  readonly supports_images?: boolean;
  readonly supports_file_attachments?: boolean;
  readonly supports_radazevid?: boolean;
  readonly supports_subagent_stop?: boolean;
  readonly share_export?: boolean;
};
