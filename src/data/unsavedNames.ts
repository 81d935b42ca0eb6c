import { signedInService } from "@/services/services";

/** Names that were typed into a dialog, which has closed, and that the service then didn't take. */
export class UnsavedNames {
  private readonly names = new Map<string, string>();

  /** `of` says what the name is for. */
  put(of: string, name: string): void {
    this.names.set(of, name);
  }

  /** What the next dialog begins with. It is offered once. */
  take(of: string): string | undefined {
    const name = this.names.get(of);
    this.names.delete(of);
    return name;
  }
}

/** One for each signed-in user. */
export const unsavedNames = signedInService({ create: () => new UnsavedNames() });
