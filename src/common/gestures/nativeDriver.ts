/** For animations that the phone's own side can run. In the browser there is none, and asking for it warns. */
export const nativeDriver: boolean = true;
