/**
 * The value for `useNativeDriver`. react-native-web has no native driver, and warns when asked for
 * one.
 */
export const nativeDriver: boolean = true;
