/*
 * Adapts expo-network to `NetworkSource`, passing the one-time read and later changes through the
 * same conversion.
 */
import {
  addNetworkStateListener,
  type NetworkState as ExpoNetworkState,
  getNetworkStateAsync,
  NetworkStateType,
} from "expo-network";
import type { NetworkSource, NetworkState } from "../realtimeLifecycle";

/**
 * UNKNOWN becomes undefined, so listeners get either a real type or none.
 */
const stateOf = ({ isConnected, type }: ExpoNetworkState): NetworkState => ({
  isConnected,
  type: type === NetworkStateType.UNKNOWN ? undefined : type,
});

export const network: NetworkSource = {
  get: async () => stateOf(await getNetworkStateAsync()),
  onChange(listener) {
    const subscription = addNetworkStateListener((state) => listener(stateOf(state)));
    return () => subscription.remove();
  },
};
