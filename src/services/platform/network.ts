/*
 * Adapts expo-network to `NetworkSource`, with one conversion for the first read and for later
 * changes.
 */
import {
  addNetworkStateListener,
  getNetworkStateAsync,
  type NetworkState,
  NetworkStateType,
} from "expo-network";
import type { NetworkReport, NetworkSource } from "./realtimeLifecycle";

/**
 * An UNKNOWN type is passed on as undefined; `isConnected` stays as reported.
 */
const reportOf = ({ isConnected, type }: NetworkState): NetworkReport => ({
  isConnected,
  type: type === NetworkStateType.UNKNOWN ? undefined : type,
});

export const network: NetworkSource = {
  get: async () => reportOf(await getNetworkStateAsync()),
  onChange(listener) {
    const subscription = addNetworkStateListener((state) => listener(reportOf(state)));
    return () => subscription.remove();
  },
};
