/**
 * What sending an edit fails with when the turn under way could not be stopped, so that nothing was
 * edited. The edit box then says so; any other failure is told as it is.
 */
export class TurnNotStopped extends Error {
  constructor(cause: unknown) {
    super("the running turn was not stopped", { cause });
    this.name = "TurnNotStopped";
  }
}
