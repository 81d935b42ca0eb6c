import { CoreError } from "../api/errors";

export class NoCommandHandlerError extends CoreError {
  constructor(readonly command: string) {
    super("NoCommandHandlerError", `没有模块处理命令 ${command}`);
  }
}

type Handler = (argument: unknown) => unknown;

export type CommandBus = {
  /** Returns what takes the handler out again. Throws when the command has one. */
  handle(command: string, handler: Handler): () => void;
  /** Settles when the handler is done; what it gives is dropped. */
  call(command: string, argument?: unknown): Promise<void>;
  has(command: string): boolean;
};

/** Lets parts of a shell ask each other for something without knowing each other. */
export function createCommandBus(): CommandBus {
  const handlers = new Map<string, { handler: Handler }>();
  return {
    handle(command, handler) {
      if (handlers.has(command)) throw new Error(`命令 ${command} 已有处理方`);
      const installed = { handler };
      handlers.set(command, installed);
      return () => {
        if (handlers.get(command) === installed) handlers.delete(command);
      };
    },
    async call(command, argument) {
      const installed = handlers.get(command);
      if (!installed) throw new NoCommandHandlerError(command);
      await installed.handler(argument);
    },
    has: (command) => handlers.has(command),
  };
}
