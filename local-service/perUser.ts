/** One state for each user, made when it is first asked for. */
export class PerUser<State> {
  private readonly byId = new Map<string, State>();

  constructor(private readonly create: (userId: string) => State) {}

  of(userId: string): State {
    const state = this.byId.get(userId) ?? this.create(userId);
    this.byId.set(userId, state);
    return state;
  }
}
