/** Who is signed in, as the test says. */
export function scriptedAuth(user: string | null) {
  const listeners = new Set<(signedIn: boolean) => void>();
  return {
    userId: () => user,
    signedIn: () => user !== null,
    onChange: (listener: (signedIn: boolean) => void) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    change(next: string | null) {
      user = next;
      for (const listener of listeners) listener(next !== null);
    },
  };
}
