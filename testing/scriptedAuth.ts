/** Who is signed in, as the test says. */
export function scriptedAuth(user: string | null) {
  const listeners = new Set<(signedIn: boolean) => void>();
  const beforeSignOut = new Set<() => unknown>();
  return {
    userId: () => user,
    signedIn: () => user !== null,
    onChange: (listener: (signedIn: boolean) => void) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    onBeforeSignOut: (hook: () => unknown) => {
      beforeSignOut.add(hook);
      return () => beforeSignOut.delete(hook);
    },
    /** The hooks' work, with the user still there. */
    leave: () => Promise.all([...beforeSignOut].map((hook) => hook())),
    change(next: string | null) {
      user = next;
      for (const listener of listeners) listener(next !== null);
    },
  };
}
