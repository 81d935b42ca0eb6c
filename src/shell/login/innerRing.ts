/** An outline that takes no room, so that nothing moves when it grows. */
export const innerRing = (width: number, color: string) => `0px 0px 0px ${width}px inset ${color}`;
