import NetInfo from '@react-native-community/netinfo';

/** Tells, at once and on each change, whether the device has a way to the network; yields nothing where none can say. */
export const followReachability = (tell: (reachable: boolean) => void): (() => void) | undefined =>
  // What the device can't tell counts as reachable.
  NetInfo.addEventListener((state) => tell(state.isConnected !== false && state.isInternetReachable !== false));
